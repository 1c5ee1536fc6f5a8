/*
 * Checks which labels the room menu offers, and in which order, for different ranks, room types
 * and states. Each row gives a rank, the facts of the room and the full list of expected labels;
 * the test builds a bare room from them and compares the whole list. The actions behind the labels
 * are not run.
 */
import { beforeAll, expect, test } from "vitest";
import type { Purview } from "../../../../wire/room";
import { Config } from "../../../base/phone/Config";
import { Session } from "../../../base/session/Session";
import type { ChatRoomData } from "../session/ChatRoomData";
import { readRoomConfig } from "../session/records";
import { roomMenuItems } from "./roomMenuItems";
import type { Stealth } from "./Stealth";

/**
 * A fixed clock: a counter of 1001 leaves 1 second, so the menu offers to stop the countdown,
 * while a counter of 1000 leaves 0 and it offers to start one.
 */
const now = 1000;
const socket = { secondsUntil: (end: number) => Math.max(0, end - now) };

beforeAll(async () => {
  // The user becomes 5, which is what the cases with host 5 and host 6 are measured against: only
  // host 5 is the user himself.
  await Config.init();
  await Session.setValues({ uid: 5, token: "t" });
});

/**
 * What a row may leave out gets a default below: an empty config, host 0, no stealth offer and a
 * listener rather than a speaker.
 */
interface Facts {
  config?: object;
  host?: number;
  offer?: Stealth["offer"];
  speaks?: boolean;
}

const inviting = ["邀请好友", "分享"];
/**
 * The usual entries of a manager. Rows for "order" rooms cut the list with slice(2) to put the
 * online users after the first two.
 */
const managing = ["修改资料", "主题样式", "打开公屏", "倒计时", ...inviting];

test.each<[Purview, Facts, string[]]>([
  ["normal", { config: { types: "normal" } }, [...inviting, "举报房间", "冲人气"]],
  ["normal", { config: { types: "radio" }, offer: "hide" }, [...inviting, "举报房间", "开启隐身"]],
  ["normal", { config: { types: "auto" }, speaks: true }, ["音乐", ...inviting, "举报房间"]],
  ["admin", { config: { types: "auto" } }, [...managing, "举报房间"]],
  ["admin", { config: { types: "order" } }, ["修改资料", "主题样式", "在线用户", ...managing.slice(2), "举报房间"]],
  ["superadmin", { config: { types: "joy" } }, [...managing, "麦上打赏统计", "关闭房间", "冲人气"]],
  ["superadmin", { config: { types: "radio-defend" } }, [...managing, "关闭房间", "冲人气"]],
  [
    "admin",
    { config: { types: "auto", display_message: 1, counter: now + 1 } },
    ["修改资料", "主题样式", "关闭公屏", "停止计时", ...inviting, "举报房间"],
  ],
  ["admin", { config: { types: "auto", counter: now } }, [...managing, "举报房间"]],
  ["createor", { config: { types: "auto" } }, [...managing, "麦上打赏统计", "收入统计", "关闭房间"]],
  [
    "createor",
    { config: { property: "private" }, offer: "show" },
    ["修改资料", "主题样式", "打开公屏", ...inviting, "麦上打赏统计", "关闭房间", "取消隐身"],
  ],
  ["admin", { config: { types: "cp-love", cp_state: "result" }, host: 5 }, ["相亲-完成", ...managing, "举报房间"]],
  ["admin", { config: { types: "cp-love", cp_state: "wait" }, host: 6 }, [...managing, "举报房间"]],
  ["normal", { config: { types: "cp-love", cp_state: "wait" }, host: 5 }, [...inviting, "举报房间"]],
])("a person of rank %s in a room %o may %o", (purview, { config = {}, host = 0, offer, speaks = false }, labels) => {
  const voice = { clientRole: speaks ? 1 : 2 };
  // Holds just the fields that the menu reads, hence the cast. The host sits on the first seat, as
  // the couple evening's step looks at positions[0].
  const state = { rid: 7, purview, config: readRoomConfig({ ...config }), positions: [{ uid: host }], socket, voice };
  const operations = roomMenuItems(state as unknown as ChatRoomData, { offer, set: async () => {} });
  expect(operations.map(({ label }) => label)).toEqual(labels);
});
