import { beforeAll, expect, test, vi } from "vitest";
import { Config } from "../../../base/phone/Config";
import { Session } from "../../../base/session/Session";
import { roomApi } from "../roomApi";
import type { ChatRoomData } from "../session/ChatRoomData";
import type { RoomGame } from "../session/games";
import { readRoomConfig } from "../session/records";
import { controlsFor } from "./controlsFor";

beforeAll(async () => {
  await Config.init();
  await Session.setValues({ uid: 5, token: "t", role: 3 });
});

interface Facts extends Partial<Pick<ChatRoomData, "wait" | "waitForBoss">> {
  senderId?: number;
  config?: object;
  speaks?: boolean;
  muted?: boolean;
  forbidden?: boolean;
  /** The id of the user on the first seat. */
  host?: number;
  game?: Partial<RoomGame>;
}

const open = { display_message: 1 };
const order = { ...open, types: "order" };
const usual = "送礼物 表情 发言";
const quiz: Partial<RoomGame> = {
  controls: ([voice]) => (voice ? [{ label: "开始", run() {} }, voice] : []),
  silence: "天黑了，不能发言",
  emoteRefusal: "天黑了，不能发言",
};

/** "×" marks a refused button, a number how many people wait. */
test.each<[string, Facts, string]>([
  ["a guest", {}, `上麦 | ${usual}`],
  ["a guest who waits in both queues", { wait: [4, 5], waitForBoss: [5] }, `上麦2 | ${usual}`],
  ["a guest who waits for the boss's seat", { waitForBoss: [5] }, `上麦1 | ${usual}`],
  ["a couple evening", { config: { ...open, types: "cp-love" } }, `参加 | ${usual}`],
  ["a guard room", { config: { ...open, types: "radio-defend" } }, `上麦 | ${usual}`],
  ["a speaker", { speaks: true }, `闭麦 | ${usual}`],
  ["a silenced speaker", { speaks: true, muted: true, forbidden: true }, `开麦× | ${usual}`],
  ["a closed chat", { config: {} }, "上麦 | 送礼物 表情× 发言×"],
  ["a speaker in a closed chat", { config: {}, speaks: true }, "闭麦 | 送礼物 表情 发言×"],
  ["a host with a skill", { config: { ...open, cid: 3 } }, `上麦 看看技能 | ${usual}`],
  ["the host himself, alone", { config: { ...open, cid: 3 }, host: 5 }, "上麦 | 送礼物× 表情 发言"],
  ["a companion in an order room", { config: order }, `试音 点单 | ${usual}`],
  ["a companion in the boss's queue", { config: order, waitForBoss: [5, 6, 7] }, `试音 点单3 | ${usual}`],
  ["the host of an order room", { config: order, speaks: true, host: 5 }, "闭麦 | 送礼物× 表情 发言 派单"],
  ["the host while an order is open", { config: order, speaks: true, host: 5, senderId: 9 }, "闭麦 | 送礼物× 表情 发言 结束"],
  ["a game with rules of its own", { game: quiz }, "开始 参加 | 送礼物× 表情× 发言×"],
  ["a player who draws", { game: { silence: "" } }, "参加 | 送礼物× 表情 发言×"],
])("%s", (_, { config = open, speaks = false, muted = false, forbidden = false, host = 8, game, senderId, ...facts }, bar) => {
  const room = {
    config: readRoomConfig({ ...config }),
    voice: { clientRole: speaks ? 1 : 2, muted },
    positions: [{ uid: host }, { uid: 0 }],
    position: speaks ? { forbidden } : undefined,
    wait: [],
    waitForBoss: [],
    data: new Map([["senderId", senderId]]),
    game,
    ...facts,
  };
  const { left, right } = controlsFor(room as unknown as ChatRoomData);
  const sides = [left, right].map((side) =>
    side.map(({ label, count = "", refusal }) => `${label}${count}${refusal === undefined ? "" : "×"}`).join(" "),
  );
  expect(sides.join(" | ").trim()).toBe(bar);
});

test.each([
  ["refused", { success: false }, "", 1],
  ["lost", undefined, "9", 1],
  ["done", { success: true }, "", 0],
])("ending an order is %s: any response clears the order, a failure loads the room again", async (_, reply, left, asked) => {
  vi.spyOn(roomApi, "orderEnd").mockResolvedValue(reply);
  const [data, loadConfig] = [new Map([["senderId", "9"]]), vi.fn(async () => true)];
  const room = {
    rid: 1,
    config: { types: "order" },
    positions: [{ uid: 5 }],
    wait: [],
    waitForBoss: [],
    voice: {},
    data,
    loadConfig,
  };
  await controlsFor(room as unknown as ChatRoomData)
    .right.at(-1)
    ?.run();
  expect([data.get("senderId"), loadConfig.mock.calls.length]).toEqual([left, asked]);
});
