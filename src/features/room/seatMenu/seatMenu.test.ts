/*
 * Checks the texts of a seat's menu, its title and its refusals for many combinations of rights,
 * room and seat. `roomWith` builds a partial room from a few facts, while the real readers fill in
 * the records of config and seat, so their defaults take part in the results. The actions behind
 * the items are not run.
 */
import { beforeAll, beforeEach, expect, test } from "vitest";
import type { Purview } from "../../../../wire/room";
import { Config } from "../../../base/phone/Config";
import { Session } from "../../../base/session/Session";
import type { ChatRoomData } from "../session/ChatRoomData";
import { readRoomConfig, readRoomSeat } from "../session/records";
import { refusalFor } from "./refusalFor";
import { seatMenuItems, seatMenuTitle } from "./seatMenuItems";

const me = 5;
const other = { uid: 9, name: "桃桃" };

beforeAll(async () => {
  await Config.init();
});
// Restores role 1 before each test, as the last one changes it. The user has the id 5, so a seat
// with that `uid` is his own.
beforeEach(() => Session.setValues({ uid: me, token: "t", role: 1 }));

interface Facts {
  /** The user who has taken the seat since its menu was opened. */
  sitter?: number;
  purview?: Purview;
  config?: object;
  isMic?: boolean;
  admins?: number[];
  isEight?: boolean;
}

/** A room whose owner has the id 1. It has nine seats, or with `isEight` eight and the owner's own place. */
function roomWith({ purview = "normal", config = {}, isMic = false, admins = [], isEight = false, sitter }: Facts) {
  // The owner's id comes first, so a case could replace it. Values absent from `config` get the
  // reader's defaults.
  const facts = readRoomConfig({ uid: 1, ...config });
  return {
    rid: 500_000_001, // the id of the owner's second room, which differs from his own
    purview,
    config: facts,
    isMic,
    admins,
    isEightPosition: isEight,
    // Without `isEight` the owner is an ordinary sitter, and id 1 gets the usual menu for another
    // user.
    isEightOwner: (uid: number) => isEight && uid === 1,
    positions: Array.from({ length: isEight ? 8 : 9 }, () => (sitter === undefined ? undefined : { uid: sitter })),
    bossPosition: facts.paier ? 8 : -1,
    voice: { clientRole: 2 },
  } as unknown as ChatRoomData;
}

const common = ["看资料", "打赏", "关注"];
/**
 * The last one, the kick-out, is not offered against the room's owner, hence `slice(0, 3)` in his
 * row.
 */
const rules = ["计时", "禁麦", "下麦旁听", "踢出房间"];

// `sitter` fills every seat. With 7 there and 9 in the menu, the countdown, the mute and the lock
// go, since they name the seat; leaving, kicking out and the rank stay, since they name user 9.
// Rows without `mode` that expect a lock item count on the reader's default being "auto".
test.each<[string, Facts, object, string[]]>([
  ["an owner and a guest", { purview: "createor" }, other, [...common, ...rules, "封闭此麦", "设为接待管理", "设为普通管理"]],
  ["an owner and his manager", { purview: "createor", admins: [9] }, other, [...common, ...rules, "封闭此麦", "取消管理"]],
  ["a private room's owner", { purview: "createor", config: { property: "private" } }, other, [...common, "邀约", ...rules]],
  [
    "a super manager where gifts are counted",
    { purview: "superadmin", config: { package: 1 } },
    { ...other, lock: 1, forbidden: 1, position: 3 },
    [...common, "邀约", "计时", "开麦", "下麦旁听", "踢出房间", "解封此麦", "麦上统计清零"],
  ],
  ["a super manager and the owner", { purview: "superadmin" }, { uid: 1 }, [...common, "邀约", ...rules.slice(0, 3), "封闭此麦"]],
  [
    "a super manager where people queue",
    { purview: "superadmin", config: { mode: "lock" } },
    other,
    [...common, "邀约", ...rules],
  ],
  [
    "an owner and a guest who has just left",
    { purview: "createor", sitter: 7, admins: [9] },
    other,
    [...common, "下麦旁听", "踢出房间", "取消管理"],
  ],
  ["an owner and a seat that was free", { purview: "createor", sitter: 7 }, {}, ["自己上麦"]],
  ["a manager", { purview: "admin" }, other, [...common, "邀约", "计时"]],
  [
    "a manager and a player",
    { purview: "admin", config: { type: "king" } },
    { ...other, gameId: "88", gameZone: "qq" },
    ["看资料", "复制游戏ID", "打赏", "关注", "邀约", "计时"],
  ],
  ["a guest and another one", {}, other, []],
  ["a user on his own seat", {}, { uid: me }, ["下麦旁听"]],
  ["a user on his own seat in a private room", { config: { property: "private" } }, { uid: me }, []],
  ["a guard on his seat", { config: { types: "radio-defend" } }, { uid: me }, ["下麦旁听", "续费守护"]],
  ["an owner and a free seat", { purview: "createor" }, {}, ["自己上麦", "抱人上麦", "封闭此麦"]],
  ["a seated owner and a closed seat", { purview: "createor", isMic: true }, { lock: 1 }, ["抱人上麦", "解封此麦"]],
  ["an owner where people queue", { purview: "createor", config: { mode: "lock" } }, {}, ["自己上麦", "抱人上麦"]],
  ["a manager and a free seat", { purview: "admin" }, {}, ["自己上麦"]],
  ["the owner on his place apart", { purview: "createor", isEight: true }, { uid: 1, position: -1 }, ["上麦"]],
  [
    "the owner who was put on a seat beside his guests",
    { purview: "createor", isEight: true, isMic: true },
    { uid: 1 },
    ["下麦旁听"],
  ],
])("%s", (_, facts, seat, texts) => {
  // The seat is number 2 unless the row says otherwise. `toEqual` compares the order of the items,
  // too.
  expect(seatMenuItems(roomWith(facts), readRoomSeat({ position: 2, ...seat })).map(({ label }) => label)).toEqual(texts);
});

test("the menu of a player's seat says where he waits", () => {
  const seat = readRoomSeat({ ...other, gameId: "88", gameZone: "weichat" });
  // The room needs a game type for the second line of the title. The next check has none, so the
  // same id and zone add nothing.
  expect(seatMenuTitle(roomWith({ config: { type: "chook" } }), seat)).toBe("你要对桃桃做什么?\n我在和平精英微信区等你，ID:88");
  expect(seatMenuTitle(roomWith({}), seat)).toBe("你要对桃桃做什么?");
});

/**
 * `mode` "lock" makes people queue, and `paier` puts the boss at position 8, so role 1 is refused
 * at 2 and let in at 8.
 */
const order = { types: "order", mode: "lock", paier: 1 };

// Having a seat already is checked before the rest, except for a manager at the reception, who
// gets the reception's own text.
test.each<[string, Facts, object, string | undefined]>([
  ["a free seat", {}, {}, undefined],
  ["a closed one", {}, { lock: 1 }, "此麦已被管理员封闭，请换一个"],
  ["a closed one among friends", { config: { property: "private" } }, { lock: 1 }, undefined],
  ["a second one", { isMic: true }, {}, "你已经在麦上，不能再次上麦"],
  ["the reception", { config: { reception: 1 } }, { position: 0 }, "只有接待管理员才能上接待位"],
  ["the reception, for a seated guest", { isMic: true, config: { reception: 1 } }, { position: 0 }, "你已经在麦上，不能再次上麦"],
  [
    "the reception, for a seated manager",
    { purview: "admin", isMic: true, config: { reception: 1 } },
    { position: 0 },
    "只有接待管理员才能上接待位",
  ],
  ["a companion's seat", { config: order }, {}, "在点单厅模式下，用户只能上老板位"],
  ["the boss's seat", { config: order }, { position: 8 }, undefined],
])("a user without rights taps %s", (_, facts, seat, refusal) => {
  expect(refusalFor(roomWith(facts), readRoomSeat({ position: 2, ...seat }))).toBe(refusal);
});

test("companions may apply for any seat", async () => {
  // Role 1 is refused seat 2 in the same room, so the result depends on role 3 being read as
  // "GOD".
  await Session.setValues({ role: 3 });
  expect(refusalFor(roomWith({ config: order }), readRoomSeat({ position: 2 }))).toBeUndefined();
});
