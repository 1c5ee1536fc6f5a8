import { beforeAll, expect, test } from "vitest";
import { Config } from "../../../base/phone/Config";
import { Session } from "../../../base/session/Session";
import type { ChatRoomData } from "../session/ChatRoomData";
import { readRoomConfig, readRoomSeat } from "../session/records";
import { formatGiftSum } from "./formatGiftSum";
import { freeSeatIcon } from "./freeSeatIcon";
import { crownLevelOf, loveMark } from "./love";
import { seatAriaLabel, seatCaption } from "./seatCaption";

const me = 5;
beforeAll(async () => {
  await Config.init();
  await Session.setValues({ uid: me, token: "t" });
});

/** A room with nine seats, which are free unless `seats` says otherwise. */
function roomWith(config: object, seats: Record<number, object> = {}) {
  const positions = Array.from({ length: 9 }, (_, position) => readRoomSeat({ position, ...seats[position] }));
  return { ...config, config: readRoomConfig({ ...config }), positions } as unknown as ChatRoomData;
}
const at = (room: ChatRoomData, position: number) => room.positions[position] as ChatRoomData["positions"][number];

test.each([
  [{}, 0, {}, "empty_join.svg"],
  [{}, 3, { lock: 1 }, "empty_close.svg"],
  [{ property: "private" }, 3, { lock: 1 }, "empty_join.svg"],
  [{ mode: "lock" }, 3, { lock: 1 }, "wait.svg"],
  [{ mode: "lock", paier: 1 }, 8, {}, "boss.svg"],
  [{ mode: "lock", reception: 1 }, 0, {}, "first_normal.svg"],
])("in a room %o seat %i, which is %o, shows %s", (config, position, seat, icon) => {
  const room = roomWith(config, { [position]: seat });
  expect(freeSeatIcon(room, at(room, position))).toBe(icon);
});

const ann = { uid: 9, name: "桃桃" };

test.each([
  [{}, 3, ann, "桃桃", "3号麦 桃桃"],
  [{}, 3, {}, "3号麦", "3号麦"],
  [{}, 0, ann, "桃桃", "房主位 桃桃"],
  [{ reception: 1, paier: 1, game: {} }, 0, {}, "1号麦", "1号麦"],
  [{ reception: 1 }, 0, {}, "接待", "接待"],
  [{ reception: 1 }, 0, ann, "接待: 桃桃", "接待 桃桃"],
  [{ paier: 1, types: "radio-defend" }, 8, ann, "老板: 桃桃", "老板 桃桃"],
  [{ types: "cp-love" }, 5, {}, "女神位", "5号麦"],
  [{ types: "cp-love" }, 4, {}, "男神位", "4号麦"],
])("in a room %o seat %i, with %o on it, is called %s, and read as %s", (config, position, seat, label, told) => {
  const room = roomWith(config, { [position]: seat });
  expect([seatCaption(room, at(room, position)), seatAriaLabel(room, at(room, position))]).toEqual([label, told]);
});

test("sums of gifts are sent in hundredths, and long ones are shortened", () => {
  const texts = [0, 1234, 99_999, 100_000, 999_999, 1_000_000, 1_234_567].map(formatGiftSum);
  expect(texts).toEqual(["0.0", "12.3", "1000.0", "1000", "9999", "10.0k", "12.3k"]);
});

test.each([
  ["the first gifts", { 1: 2099 }, [1]],
  ["more of them", { 1: 2100 }, [2]],
  ["still more", { 1: 51_999 }, [2]],
  ["most", { 1: 52_000 }, [3]],
  ["two equal goddesses", { 1: 500, 2: 500 }, [0, 0]],
  ["a goddess beside a god", { 1: 500, 3: 900 }, [1, 1]],
  ["a god beside the host, who does not count", { 0: 900, 3: 500 }, [0, 1]],
])("%s", (_, gifts, levels) => {
  const seats = Object.entries(gifts).map(([position, value]) => [position, { uid: 20 + Number(position), package: value }]);
  const room = roomWith({ types: "cp-love" }, Object.fromEntries(seats));
  expect(Object.keys(gifts).map((position) => crownLevelOf(room, at(room, Number(position))))).toEqual(levels);
});

const choosing = { types: "cp-love", cp_state: "switch" };
const revealing = { types: "cp-love", cp_state: "result" };

test.each<[string, object, Record<number, object>, number, object | undefined]>([
  ["a guest can choose another one", choosing, { 1: { uid: me } }, 5, { shows: "dimmed", tap: "choose" }],
  ["a guest's choice is marked", choosing, { 1: { uid: me, cp_target: 5 } }, 5, { shows: "chosen", tap: "cancel" }],
  ["any tap takes a guest's choice back", choosing, { 1: { uid: me, cp_target: 5 } }, 6, { shows: "dimmed", tap: "cancel" }],
  ["a guest's own seat has no mark", choosing, { 1: { uid: me } }, 1, undefined],
  [
    "the host only sees who has chosen",
    choosing,
    { 0: { uid: me }, 2: { uid: 7, cp_target: 3 } },
    2,
    { shows: "chosen", tap: "nothing" },
  ],
  ["listeners only see who has chosen", choosing, {}, 2, { shows: "unchosen", tap: "nothing" }],
  ["the host can reveal a choice", revealing, { 0: { uid: me } }, 2, { shows: "secret", tap: "reveal" }],
  ["guests wait until a choice is revealed", revealing, { 1: { uid: me } }, 2, { shows: "secret" }],
  ["a revealed choice shows the chosen seat", revealing, { 2: { uid: 7, cp_target: 3, cp_display: 1 } }, 2, { shows: 3 }],
  ["a revealed choice can be nobody", revealing, { 0: { uid: me }, 2: { uid: 7, cp_display: 1 } }, 2, { shows: "unchosen" }],
  ["no mark is left after the reveal", { types: "cp-love", cp_state: "wait" }, {}, 2, undefined],
])("%s", (_, config, seats, position, mark) => {
  const room = roomWith(config, seats);
  expect(loveMark(room, at(room, position))).toEqual(mark);
});
