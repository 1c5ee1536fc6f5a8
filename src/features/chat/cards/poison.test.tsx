import type { ReactNode } from "react";
import { renderToString } from "react-dom/server";
import { expect, test, vi } from "vitest";
import { registerManager } from "../../../base/managers";
import { MessageCard } from "../../../kit/messages/MessageCard";
import { Avatar } from "../../../kit/people/Avatar";
import { loadCards } from "../../../link/im/cards";
import { MessageContent } from "../../../link/im/MessageContent";
import "./register";

vi.spyOn(console, "warn").mockImplementation(() => {});
const complaints = vi.spyOn(console, "error"); // React reports two rows with the same key here
const time = 1_800_000_000;
registerManager("main", { getUnix: () => time });

/** A valid message for each card: its `extra`, and the other fields that it needs. */
const sound: [extra: Record<string, unknown>, facts?: object][] = [
  [{ type: "none", url: "help" }],
  [
    { w: 3, h: 4 },
    { type: "image", imageUrl: "/a.png" },
  ],
  [{}, { type: "voice", uri: "/a.webm", duration: 3 }],
  [{ lng: 120.1, lat: 30.2, poi: "西湖" }, { type: "map" }],
  [{ type: "order", id: 3 }, { type: "info" }],
  [{ type: "game.response", rid: "9", value: 3 }, { type: "info" }],
  [{ type: "emoji", icon: "magic.1memoj_cute.png", width: 100, height: 100 }],
  [{ type: "custom", icon: "upload/a.png" }],
  [{ type: "gift", giftId: 1, giftName: "花", giftNum: 2, boxType: "gold" }],
  [{ type: "group-package", id: 3, description: "大吉大利" }],
  [{ type: "game", icon: "a.png", name: "飞行棋", rid: "9", time, token: "k" }],
  [{ type: "greet", pic: "a.png" }],
  [{ type: "invite_room", icon: "a.png", prefix: "王者", tagName: "开黑", name: "五排", rid: 7 }],
  [{ type: "invite_fleet", icon: "a.png", name: "车队", groupId: 900_001 }],
  [{ type: "true_word_normal", answer1: "是", answer2: "否" }],
  [{ type: "true_word_answer" }],
  [{ type: "auto-chat", list: [1, 1].map((id) => ({ id, subject: "退款" })) }],
  [{ type: "auto-chat-user-service", token: "k" }],
  [{ type: "auto-chat-vote", sid: "k" }],
  [{ type: "order", id: 3, dialog: 1 }],
  [{ id: 3, config: { icon: "a.png", cid: "7", begin_time: time, num: 2, state: "sent" }, user: {} }, { senderId: "100000014" }],
  [{ "order.id": 3, "order.icon": "a.png", "order.dateline": time, "profile.icon": "a.png" }, { senderId: "100000021" }],
];
const poisons = [null, true, -1, 1e300, "", "\ud800", "%", "__proto__", "../x", [[]], { toString: 1, icon: "\ud800", id: [] }];

/** Renders a message as a chat does, but without the error boundary. */
function draw(extra: unknown, facts: object = {}, body: object = {}, kept?: unknown) {
  const { type = "text", senderId = "7", ...rest } = { ...facts } as Record<string, unknown>;
  const content = { type, content: "去转人工服务", extra: JSON.stringify(extra), ...rest, ...body };
  const message = MessageContent.fromJson({ messageId: 1, senderId, messageDirection: "RECEIVE", content, extra: kept });
  const row = (card: ReactNode) => (
    <>
      <Avatar icon={message.user?.portraitUri} />
      {card}
    </>
  );
  return { message, html: renderToString(<MessageCard message={message}>{row}</MessageCard>) };
}

await loadCards(sound.map(([extra, facts]) => draw(extra, facts).message)); // their code takes a while to load

test.each(sound)("a message with %j can hold any value in any field", (extra, facts) => {
  const plain = draw(extra, facts).html;
  for (const poison of poisons) {
    draw(poison, facts);
    for (const key of Object.keys(extra)) draw({ ...extra, [key]: poison }, facts);
    const user = { id: 7, name: poison, portraitUri: poison };
    draw(
      extra,
      facts,
      { user, content: poison, imageUrl: poison, thumb: poison, uri: poison, duration: poison },
      JSON.stringify(poison),
    );
  }
  expect(draw(extra, facts).html).toBe(plain);
  expect(complaints).not.toHaveBeenCalled();
});

test("only service accounts can send links", () => {
  const isLink = (senderId: string) =>
    draw({ type: "custom", url: "webview?source=http://a.cn" }, { senderId }).html.includes("button");
  expect(["100000000", "200000028", "200000001", ""].map(isLink)).toEqual([true, true, false, false]);
});
