import { expect, test } from "vitest";
import { createTestUser } from "../../server/testClient";
import { shiftClock } from "../../world/clock";
import { transaction } from "../../world/kept";
import { putInBag } from "../bag/bags";
import { payFromPurse } from "../pay/purse";
import { type PurchaseRequest, quoteAtShownPrice } from "../pay/sales";
import "../room/entryApi";
import "../room/rankingsApi";
import "../room/manageApi";
import { displayedOnlineCount } from "../room/Room";
import { rooms } from "../room/rooms";
import { joinMic } from "../room/seats";
import { enterRoom } from "../room/visits";
import { titleOffersFor } from "./titleOffers";
import { grantTitle } from "./titles";
import { raiseVip, vipProgressOf } from "./vipLevels";

const day = 86_400_000;
const rich = (facts = {}) => createTestUser({ money: 100_000_000, ...facts });
type Who = ReturnType<typeof rich>["me"];

const offersOf = (me: Who) => Object.values(titleOffersFor(me)).flat();
const wishFor = (me: Who, id: number): PurchaseRequest => {
  const offer = offersOf(me).find((offer) => offer.id === id);
  return { tid: id, money: offer?.price, cid: offer?.cid };
};
const get = (me: Who, wish: PurchaseRequest) => transaction(() => payFromPurse(me, quoteAtShownPrice("title", me, wish)));

/** The price to pay, without the money that the buyer gets back. */
function costOf(me: Who, id: number) {
  const wish = wishFor(me, id);
  return quoteAtShownPrice("title", me, wish).price;
}

test("a title costs the offered price: in full, with a coupon, renewed, and both", () => {
  const { me } = rich();
  expect(costOf(me, 3)).toBe(88_800);
  putInBag(me.uid, 58);
  expect(costOf(me, 2)).toBe(32_800 - 2000);
  get(me, wishFor(me, 3));
  expect([me.title, me.money]).toEqual([3, 100_000_000 - 88_800 + 26_000]);
  expect(costOf(me, 301)).toBe(53_200); // 888 × 0.6, rounded down to whole coins
  putInBag(me.uid, 59);
  expect(costOf(me, 301)).toBe(50_200); // (888 - 50) × 0.6
  const { money } = me;
  get(me, wishFor(me, 301));
  expect(me.money).toBe(money - 50_200);
});

test.each<[string, (me: Who) => PurchaseRequest, string]>([
  ["less than the price", (me) => ({ ...wishFor(me, 3), money: 1 }), "价格已变动"],
  ["a renewal of a title that he never had", () => ({ tid: 301, money: 88_800 }), "价格已变动"],
  ["a coupon that he does not have", (me) => ({ ...wishFor(me, 2), cid: 59 }), "背包中的物品已用完"],
  ["a coupon for another title", (me) => ({ ...wishFor(me, 3), cid: 58 }), "背包中的物品已用完"],
])("a title is refused for %s", (_, wish, text) => {
  const { me } = rich();
  putInBag(me.uid, 58);
  expect(() => get(me, wish(me))).toThrow(text);
  expect([me.title, me.money]).toEqual([0, 100_000_000]);
});

test("a coupon can be used once", () => {
  const { me } = rich();
  putInBag(me.uid, 58);
  const wish = wishFor(me, 2);
  get(me, wish);
  expect(() => get(me, { ...wishFor(me, 201), cid: 58 })).toThrow("背包中的物品已用完");
});

test("a title protects from being kicked out, adds to the online count, and ends with all its rights", async () => {
  const [host, guest] = [createTestUser({ name: "阿柚" }), createTestUser({ name: "安安" })];
  const room = rooms.create(host.me);
  const { rid } = room.config;
  const form = (fields: object) => new URLSearchParams({ rid: `${rid}`, ...fields });
  enterRoom(room, host.me);
  grantTitle(guest.me, 1, 60);
  grantTitle(guest.me, 5, 30);
  enterRoom(room, guest.me);
  joinMic(room, guest.me, 2);
  expect(displayedOnlineCount(room)).toBe(1002);
  const out = () => host.ask("room/kickout", form({ uid: guest.me.uid, time: 600 }));
  expect(await out()).toMatchObject({ success: false, msg: "国王和皇帝不能被踢出房间" });
  await guest.ask("room/roomstealth", form({ hide: 1 }));
  await guest.ask("room/topset", form({ hide: 1 }));
  expect([room.hidden.has(guest.me.uid), room.list[2]?.frame]).toEqual([true, "title_5"]);

  shiftClock(30 * day);
  await expect.poll(() => guest.me.title).toBe(1); // only the title that ends later is left
  expect([displayedOnlineCount(room), room.hidden.has(guest.me.uid), room.list[2]?.frame]).toEqual([2, false, "title_1"]);
  expect((await host.ask("room/top", form({ tp: "vip" }))).data).toHaveLength(1);
  expect(await out()).toMatchObject({ success: true });
});

test("an emperor who hides in one room enters others hidden", async () => {
  const [host, guest] = [createTestUser(), createTestUser({ title: 5 })];
  const [one, other] = [rooms.create(host.me), rooms.create(host.me)];
  enterRoom(one, guest.me);
  await guest.ask("room/roomstealth", new URLSearchParams({ rid: `${one.config.rid}`, hide: "1" }));
  enterRoom(other, guest.me);
  expect([other.hidden.has(guest.me.uid), other.lines]).toEqual([true, []]);
});

test("an ended title can be renewed for a month", () => {
  const { me } = rich();
  get(me, wishFor(me, 2));
  const renewals = () => titleOffersFor(me).continue.map(({ state }) => state);
  shiftClock(31 * day);
  expect(renewals()).toEqual(["end", "end", "end", "end"]);
  shiftClock(30 * day);
  expect(renewals()).toEqual([]);
});

test("spending money raises the VIP level, faster with a title", () => {
  const [{ me }, { me: noble }] = [createTestUser(), createTestUser({ title: 5 })];
  for (const who of [me, noble]) raiseVip(who, 6000);
  expect([vipProgressOf(me), vipProgressOf(noble)]).toMatchObject([
    { vip: 1, vip_start: 50, vip_end: 100, money: 6000 },
    { vip: 2, vip_start: 100, vip_end: 200, money: 18_000 },
  ]);
});
