/*
 * Runs `InitOperate.display` for many kinds and states of rooms and checks what the user meets, in
 * order. The mocked managers, toasts and pages, and the request that reopens a room, each add a
 * line to the shared `happened`. The mocked fetch replies from `answers`, which every test sets
 * before it calls `display`.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { registerManager } from "../../base/managers";
import { Config } from "../../base/phone/Config";
import { Session } from "../../base/session/Session";
import { ConfirmDialog } from "../../kit/dialogs/ConfirmDialog";
import * as overlay from "../../kit/dialogs/overlay";
import { RadioBottomSheet } from "../../kit/dialogs/RadioBottomSheet";
import { Toast } from "../../kit/dialogs/Toast";
import { stack } from "../../toolkit/stack";
import { InitOperate } from "./InitOperate";

// Vitest moves this call above the imports, so InitOperate already gets the mocked sheet.
vi.mock("../../kit/dialogs/overlay");

const happened: string[] = [];
/**
 * Records the name and the first argument only. Without an argument JSON.stringify gives
 * undefined, hence the line "identity undefined" below.
 */
const note =
  (name: string) =>
  async (...[args]: unknown[]) =>
    void happened.push(`${name} ${JSON.stringify(args)}`);
let answers: Record<string, object> = {};

beforeAll(async () => {
  await Config.init();
  await Session.setValues({ uid: 5, token: "t" });
  registerManager("room", { openChatRoomScreenShow: note("enter"), openRoomModifyScreen: note("edit") });
  registerManager("settings", { openIdAuth: note("identity") });
  vi.spyOn(Toast, "show").mockImplementation((text) => void happened.push(text));
  vi.spyOn(stack, "push").mockImplementation(async (name, args) => {
    happened.push(`${name} ${JSON.stringify(args)}`);
    // The room id that "/CreateRoom" returns, which then shows up as "enter 9".
    return 9 as never;
  });
  vi.stubGlobal("fetch", async (address: string) => {
    const path = new URL(address).pathname.replace(/^\/|\/$/g, "");
    if (path === "room/close") happened.push("reopen");
    // A path without an answer simply succeeds. The answer is spread last, so that its own
    // `success: false` wins.
    return Response.json({ success: true, ...answers[path] });
  });
});
beforeEach(() => {
  // Emptied in place, because the mocks keep adding to this same array.
  happened.length = 0;
});

const friends = (count: number) => ({ "friend/data": { data: Array(count).fill({}) } });
const poor = "仅支持有3个以上好友的用户开启房间哦，先去别人的房间聊聊天吧！";

// The columns are the kind, the room id, its `deleted` state, further answers and the expected
// lines. Two friends are too few for a new private room and three are enough, while a vip room
// needs none. With `deleted` 1, a personal room goes through "/CreateRoom" again and a fleet room
// is reopened and then edited.
test.each([
  ["private", 0, 0, friends(2), [poor]],
  ["private", 0, 0, friends(3), ['/CreateRoom {"rid":0}', "enter 9"]],
  ["private", 0, 0, { "friend/data": { success: false, msg: "网络异常" } }, ["网络异常"]],
  ["vip", 0, 0, friends(0), ['/CreateRoom {"rid":0}', "enter 9"]],
  ["fleet", 0, 0, {}, ["这个不太可能"]],
  ["private", 7, 0, {}, ["enter 7"]],
  ["private", 7, 1, {}, ['/CreateRoom {"rid":7}', "enter 9"]],
  ["fleet", 7, 1, {}, ["reopen", 'edit {"rid":7}']],
  ["business", 7, 2, {}, ["你的聊天室已经被关闭，请联系在线客服解决"]],
  ["business", 7, -1, {}, ['edit {"rid":7}']],
  ["business", 7, 5, {}, ["这个不太可能"]],
])("a %s room with the id %d and the state %d opens, or tells why not", async (display, rid, deleted, others, expected) => {
  const room = { display, rid, deleted };
  answers = { "room/hasPurviewV2": { isVerify: true, data: [room] }, ...others };
  vi.mocked(overlay.displayModalBottomSheet).mockResolvedValueOnce(room);
  // A failed request rejects instead of showing a toast, so its message is recorded here as well.
  await InitOperate.display().catch(({ message }) => happened.push(message));
  expect(happened).toEqual(expected);
});

test("the user must prove his identity before he gets any room", async () => {
  answers = { "room/hasPurviewV2": { isVerify: false, data: [{ display: "private" }] } };
  // He declines first, which must lead nowhere, and agrees the second time.
  const question = vi.spyOn(ConfirmDialog, "show").mockResolvedValueOnce(false).mockResolvedValueOnce(true);
  await InitOperate.display();
  expect(happened).toEqual([]);
  await InitOperate.display();
  expect(question).toHaveBeenCalledTimes(2);
  expect(happened).toEqual(["identity undefined"]);
});

const rowsOf = (items: Parameters<typeof RadioBottomSheet.show>[0]) => (typeof items === "function" ? items() : items);

// The columns are the older state, the labels of the menu, and what follows when its first row is
// chosen. An empty state gives an empty menu, so nothing runs.
test.each([
  ["closedBySelf", ["打开聊天室"], ["reopen", 'edit {"rid":7}']],
  ["modify", ["修改聊天室", "我的聊天室"], ['edit {"rid":7}']],
  ["new", ["创建聊天室"], ['edit {"rid":8}']],
  ["closedByTitle", [], ["贵族已经过期，重新购买任一爵位可打开房间"]],
  ["", [], []],
])("an account without kinds of rooms gets the menu or the refusal for the older state %j", async (state, labels, expected) => {
  answers = {
    "room/hasPurviewV2": { isVerify: false, data: [] },
    "room/hasPurview": { data: state, rid: 7 },
    "room/new": { data: "8" },
  };
  // The reset drops the calls of the previous case; otherwise `calls[0]` below would still be the
  // menu of the first one.
  const offered = vi
    .spyOn(RadioBottomSheet, "show")
    .mockReset()
    .mockImplementation(async (items) => rowsOf(items)[0]);
  await InitOperate.display();
  // After a refusal no menu was shown, so the missing call counts as no labels.
  expect(rowsOf(offered.mock.calls[0]?.[0] ?? []).map(({ label }) => label)).toEqual(labels);
  expect(happened).toEqual(expected);
});
