import { expect, test } from "vitest";
import { createTestUser } from "../../server/testClient";
import { accountRelations } from "../../world/accountRelations";
import { shiftClock } from "../../world/clock";
import { bagOf, putInBag } from "../bag/bags";
import { messageLog } from "../chat/messageLog";
import { guardTerm } from "../room/roomGuards";
import { rooms } from "../room/rooms";
import { enterRoom } from "../room/visits";
import { addGuardTerm, guardsOf } from "./guards";
import "../gift/giftsApi";
import "../gift/roomGifts";
import "./guarding";
import "./guardsApi";
import "../rewards/packsApi";
import "../pay/payApi";
import "../room/seatsApi";

type Wish = Record<string, unknown>;
const buyer = (facts: object) => {
  const { me, ask } = createTestUser(facts);
  const buy = (type: string, money: number, params: Wish) =>
    ask("pay/create", new URLSearchParams({ platform: "available", type, money: `${money}`, params: JSON.stringify(params) }));
  return { me, ask, buy };
};

test("a guard's place is paid with money, a card or a coupon, and each payment adds a week", async () => {
  const [ann, ben, cat] = [buyer({ money: 60_000 }), createTestUser({ name: "小北" }).me, buyer({ money: 600_000 })];
  putInBag(ann.me.uid, 21);
  putInBag(ann.me.uid, 56);
  const become = (defend: number, cid = 0) => ann.buy("defend", 600_000, { defend, to: ben.uid, cid, duction_money: 600_000 });
  expect((await ann.buy("defend", 0, { defend: 2, to: ben.uid })).msg).toBe("价格已变动，请重新打开后再试");
  expect((await become(4)).msg).toBe("请选择守护类型");
  expect((await become(1, 56)).msg).toBe("背包中的物品已用完，请重新选择"); // the coupon is for another level
  expect((await ann.buy("defend", 600_000, { defend: 3, to: ann.me.uid })).success).toBe(false);
  expect([ann.me.money, bagOf(ann.me.uid).length]).toEqual([60_000, 2]);

  expect((await become(3, 21)).success).toBe(true);
  expect((await become(2, 56)).success).toBe(true);
  expect([ann.me.money, bagOf(ann.me.uid), ben.charm]).toEqual([9000, [], (5200 + 51_000) / 2]);
  expect(JSON.stringify(messageLog.past(ben.uid, 9999).log)).toContain("成为了「小北」的小甜心");
  expect((await ann.ask(`profile/defend/?uid=${ben.uid}`)).data).toEqual({ data: [{ position: 2 }, { position: 3 }] });
  await cat.buy("defend", 600_000, { defend: 1, to: ben.uid });
  expect(guardsOf(ben).map(({ uid, level }) => [uid, level])).toEqual([[cat.me.uid, 1], [ann.me.uid, 2]]); // biome-ignore format: a row each

  shiftClock(guardTerm - 1000);
  expect((await become(3)).success).toBe(true);
  shiftClock(2000);
  expect(guardsOf(ben).map(({ uid, level }) => [uid, level])).toEqual([[ann.me.uid, 3]]);
});

test("a guard's seat beside a radio host is only for his guards, as long as they have paid", async () => {
  const [host, ann, ben] = [createTestUser({ name: "主播" }).me, buyer({ money: 6000 }), buyer({ money: 6000 })];
  const room = rooms.create(host, { types: "radio-defend", seats: 5 });
  for (const who of [host, ann.me, ben.me]) enterRoom(room, who);
  const { rid } = room.config;
  const sit = (who: typeof ann, position: number) =>
    who.ask("room/joinMic", new URLSearchParams({ rid: `${rid}`, position: `${position}` }));
  const wish = { rid, uids: `${host.uid}`, positions: "0", defend: 2, cid: "0", duction_money: "0" };
  expect((await sit(ann, 2)).msg).toBe("error.defend");
  expect((await ann.buy("package", 5200, { ...wish, uids: `${ben.me.uid}00` })).success).toBe(false);
  accountRelations.block(host.uid, ben.me.uid);
  expect((await ben.buy("package", 5200, wish)).success).toBe(false);
  expect((await ann.buy("package", 5200, wish)).success).toBe(true);
  expect((await sit(ann, 1)).msg).toBe("error.defend");
  expect((await sit(ann, 2)).success).toBe(true);
  expect((await sit(ben, 3)).msg).toBe("error.defend");
  expect([ann.me.money, host.charm, room.lines.at(-1)?.content]).toEqual([
    800,
    2600,
    expect.stringContaining("」成为了「主播」的白银守护"),
  ]);
});

test("a new user gets the welcome pack once, and a visitor only sees its content", async () => {
  const { me, ask } = createTestUser();
  const asks = await Promise.all([0, 0, 0, 1].map((pid) => ask(`account/newuserpackage?pid=${pid}`)));
  expect(asks.map(({ data }) => (data as unknown[]).length)).toEqual([6, 0, 0, 0]);
  await ask("account/newuserpackage");
  expect(bagOf(me.uid)).toHaveLength(6);
});

test("a blocked guard is no longer listed", () => {
  const [ann, foe] = [createTestUser().me, createTestUser({ name: "加我微信" }).me];
  addGuardTerm(ann.uid, foe.uid, 1);
  expect(guardsOf(ann)).toHaveLength(1);
  accountRelations.block(ann.uid, foe.uid);
  expect(guardsOf(ann)).toEqual([]);
});
