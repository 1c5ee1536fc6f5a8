/*
 * Tests which tabs and actions a user's rights allow, when the lists load, and how replies and
 * numbers are read and written. No request leaves the tests: `fetch` is replaced, and `answers`
 * supplies the body of each reply. Its calls are also how the loading test counts requests.
 */
import { beforeAll, expect, test, vi } from "vitest";
import type { Purview } from "../../../../wire/room";
import { Config } from "../../../base/phone/Config";
import { Session } from "../../../base/session/Session";
import type { ChatRoomData } from "../session/ChatRoomData";
import { loadManagerLog, type RoomVisitor } from "./adminApi";
import { RoomAdminModel } from "./RoomAdminModel";
import { readAge } from "./readAge";
import { formatGiftCents } from "./rows/LogRows";
import { formatBanDuration } from "./rows/MemberRows";
import { memberActionsFor } from "./rows/rowMenus";
import { tabsFor } from "./tabsFor";

/**
 * Gives an empty list unless a test queues another body with `mockReturnValueOnce`.
 */
const answers = vi.fn((_: string) => '{"success":true,"data":[]}');

beforeAll(async () => {
  await Config.init();
  // The uid matters below: person 5 in the table of actions is the user, who gets no actions on
  // themselves.
  await Session.setValues({ uid: 5, token: "t" });
  // Each call makes a new Response, because a body can be read only once.
  vi.stubGlobal("fetch", async (url: string) => new Response(answers(url)));
});

const rankings = "week charm_week sweet vip";

// The last two rows differ only in the property: a "private" room has no "admin" tab, even for its
// "createor".
test.each([
  ["normal", "joy", "business", rankings],
  ["normal", "radio-defend", "business", "week charm_week defend vip"],
  ["admin", "joy", "business", `online package log ${rankings} forbidden`],
  ["createor", "joy", "business", `online package log admin ${rankings} forbidden`],
  ["createor", "joy", "private", `online package log ${rankings} forbidden`],
] as const)("a user with rights %s in a room %s, %s sees the tabs %s", (purview, types, property, tabs) =>
  expect(tabsFor(purview, { types, property }).join(" ")).toBe(tabs),
);

test.each<[Purview, number, RoomVisitor["role"], string, string]>([
  ["createor", 6, undefined, "business", "抱人上麦 踢出房间 打赏 看资料 设为接待管理 设为普通管理"],
  ["createor", 6, "admin", "business", "抱人上麦 踢出房间 打赏 看资料 取消管理"],
  ["createor", 6, undefined, "private", "踢出房间 打赏 看资料"],
  ["superadmin", 6, "createor", "business", "打赏 看资料"],
  ["admin", 6, undefined, "business", "打赏 看资料"],
  ["admin", 5, "admin", "business", ""],
])("a user with rights %s may do with person %i (%s) in a room %s: %s", (purview, uid, role, property, labels) => {
  // Only these two fields exist. If `memberActionsFor` comes to read another one, the cast hides
  // that from the compiler, and it must be added here.
  const room = { purview, config: { property } } as ChatRoomData;
  const offers = memberActionsFor({ rid: 1, pos: -1, room }, { uid, role });
  expect(offers.map(({ label }) => label).join(" ")).toBe(labels);
});

test("each tab loads when it is first opened, and refreshes from its next visit on", async () => {
  const model = new RoomAdminModel({ args: { rid: 1 }, life: new AbortController().signal });
  const count = async (tab: "week" | "charm_week" | "vip") => {
    // Forgets the earlier calls but keeps the implementation, so the count covers one visit.
    answers.mockClear();
    model.selectPage(tab);
    await vi.waitFor(() => expect([model.lists.get(tab)?.answer.is, model.lists.get(tab)?.reloading]).toEqual(["ready", false]));
    return answers.mock.calls.length;
  };
  // The model opens "week" by itself when it is made. Waiting for that request keeps it out of the
  // first count.
  await vi.waitFor(() => expect(answers).toHaveBeenCalledOnce());
  const visits = ["charm_week", "week", "charm_week", "week", "vip", "charm_week", "vip", "week", "vip"] as const;
  const loads = [];
  for (const tab of visits) loads.push(await count(tab));
  // The first 0 is "week", which the constructor had loaded and which is visited for the first
  // time. The second is "vip": its first visit skipped tabs and so did not count, which makes the
  // next one count as the first. The visit after that refreshes, hence the 1 at the end.
  expect(loads).toEqual([1, 0, 1, 1, 1, 1, 0, 1, 1]);
});

test("the pieces of a log entry keep their order, whatever their keys", async () => {
  // The keys 10, 2, 1 would come out as 1, 2, 10 from a plain JSON.parse, since objects list
  // integer keys by size. The text with "3": inside looks like a key and must stay as it is.
  answers.mockReturnValueOnce('{"data":[{"strs":{"10":{"k":"阿柚","v":1},"2":{"k":"说 \\"3\\": "},"1":{"k":4,"v":2}}}]}');
  const [act] = await loadManagerLog({ rid: 1, signal: new AbortController().signal });
  expect(act?.pieces.map(({ text, stands }) => [text, stands])).toEqual([["阿柚", true], ['说 "3": ', false], ["4", false]]); // biome-ignore format: one text
});

test("ages, terms and sums are written in their shortest form", () => {
  const day = 86_400;
  const now = 9000 * day * 1000;
  const born = (days: number) => readAge({ birthday: 9000 * day - days * day }, now);
  // Born 364 days ago or in the future gives 0. So does a year of 0, though its birthday alone
  // would make more than 24 years.
  expect([born(20 * 365), born(364), born(-5), readAge({ year: 0, birthday: 1 }, now)]).toEqual([20, 0, 0, 0]);
  // Rounds down and knows no hours: 86,399 seconds are 1439 minutes, and one second more is a day.
  expect([59, 86_399, 86_400, 2_592_000].map(formatBanDuration)).toEqual(["0分钟", "1439分钟", "1天", "30天"]);
  // Keeps at least one decimal and drops a second one that is zero: 250 cents become 2.5.
  expect([0, 1, 100, 250, 1234].map(formatGiftCents)).toEqual(["0.0", "0.01", "1.0", "2.5", "12.34"]);
});
