import { expect, test, vi } from "vitest";
import { cardOf, loadCards } from "../../../link/im/cards";
import { MessageContent } from "../../../link/im/MessageContent";
import "./register";

vi.spyOn(console, "warn").mockImplementation(() => {});

const message = (extra: unknown, facts: object = {}) =>
  MessageContent.fromJson({
    messageId: 1,
    senderId: "7",
    targetId: "7",
    messageDirection: "RECEIVE",
    content: { type: "text", content: "去转人工服务", extra: JSON.stringify(extra) },
    ...facts,
  });

// loads the cards' code before the tests, because that takes a while
const kinds = ["order", "emoji", "gift", "true_word_normal", "auto-chat", "auto-chat-user-service"];
await loadCards(kinds.map((type) => message({ type })));
await loadCards(["100000014", "100000021", "200000028", "200000042"].map((senderId) => message({}, { senderId })));

const shown = async (one: MessageContent) => {
  await loadCards([one]);
  return cardOf(one)?.data;
};

test.each([
  ["an order that asks nothing", { type: "order", id: 3, dialog: 0, url: "vip" }],
  ["an emote without its name", { type: "emoji" }],
  ["an emote that leads elsewhere", { type: "gif", icon: "gif.../../x.gif" }],
  ["a picture of another host", { type: "custom", icon: "https://evil.example/who.png" }],
  ["a gift that is none", { type: "gift", giftId: "../7" }],
  ["an agent without a key", { type: "auto-chat-user-service" }],
  ["a list", [1]],
  ["a kind that nobody knows", { type: "constructor" }],
])("%s stands as its text", async (_, extra) => {
  expect(await shown(message(extra))).toBeUndefined();
});

test.each([
  ["a vast emote", { type: "emoji", icon: "emoji.a1.png", width: 99999 }, { width: 200, height: 200 }],
  ["one that moves", { type: "emoji", icon: "gif.3.gif", width: 120, height: 120 }, { width: 60, height: 60 }],
  ["one that flies, whatever it calls itself", { type: "custom", icon: "magic.1memoj_cute.png", width: 100 }, { height: 100 }],
  ["a picture that somebody brought along under an emote's name", { type: "custom", icon: "gif.3.gif" }, { width: "50cqw" }],
  ["a box of another spelling", { type: "gift", giftId: 3, giftNum: "2", boxType: "Silver" }, { count: 2, box: undefined }],
  [
    "letters that follow their places",
    { type: "true_word_normal", answer1: "是", answer2: "", answer3: "否" },
    { answers: [{ letter: "A" }, { letter: "C" }] },
  ],
  ["questions that can be asked", { type: "auto-chat", list: [7, { id: 0 }, { id: "12", subject: "退款" }] }, [{ id: 12 }]],
  ["a link from the last mention", { type: "auto-chat-user-service", token: "k" }, { before: "去", link: "转人工服务" }],
])("%s", async (_, extra, data) => {
  expect(await shown(message(extra))).toMatchObject(data);
});

test("a type that this app does not know stands as a notice", async () => {
  expect(await shown(message({}, { content: { type: "file", content: "x" } }))).toMatchObject({ text: "file" });
});

test.each([
  ["100000021", "100000014"],
  ["200000042", "200000028"],
])("only the house's own accounts send orders, whatever else their messages are: %s, %s", async (offers, notices) => {
  const extra = { "order.id": 9, "room.rid": "8" };
  expect(await shown(message(extra))).toBeUndefined();
  expect(await shown(message(extra, { senderId: offers }))).toMatchObject({ id: "9", rid: 8 });
  const order = { id: 5, god: 1, config: { state: "sent", version: 0, price: 500, num: 3 } };
  expect(await shown(message(order, { senderId: notices }))).toMatchObject({
    title: "接单",
    amount: expect.stringMatching(/^15\.0/),
  });
});
