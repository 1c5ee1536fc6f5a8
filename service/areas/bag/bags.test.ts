import { expect, test } from "vitest";
import { accounts } from "../../world/accounts";
import { avatarFrameOf, bagOf, countInBag, putInBag, requireCommodity, setThingWorn, takeFromBag } from "./bags";
import "../gift/boxes";
import "../gift/chatGifts";
import { accountRelations } from "../../world/accountRelations";
import { shiftClock } from "../../world/clock";
import { transaction } from "../../world/kept";
import { drawPrizes } from "../gift/luck";
import { giveThing, redeemThing } from "../gift/using";
import { payFromPurse } from "../pay/purse";
import { quotePurchase } from "../pay/sales";

const person = (money = 0, paid = 0) => accounts.create({ name: "安安", money, paid });
const gifts = (uid: number) => bagOf(uid).filter(({ cid }) => requireCommodity(cid).type === "gift");

test.each([-1, 0, 0.5, Number.NaN, 3])("taking %s of two things is refused and changes nothing", (num) => {
  const { uid } = person();
  putInBag(uid, 2, 2);
  expect(() => takeFromBag(uid, 2, num)).toThrow("背包中的数量不足");
  expect(countInBag(uid, 2)).toBe(2);
});

test("keys open boxes when they are bought, a coupon gives its discount, and a missing box costs nothing", () => {
  const me = person(10_000);
  putInBag(me.uid, 3, 3);
  putInBag(me.uid, 6, 1);
  putInBag(me.uid, 52);
  const coupon = bagOf(me.uid).find(({ cid }) => cid === 52);
  const wish = { cid: 6, num: 2, opennum: 3, coupon_id: coupon?.id, price: 1, duction_money: 9999 };
  payFromPurse(me, quotePurchase("shop-buy", me, wish));
  expect([me.money, countInBag(me.uid, 3), countInBag(me.uid, 6), countInBag(me.uid, 52)]).toEqual([10_000 - 3700, 0, 0, 0]);
  expect(gifts(me.uid).reduce((sum, { num }) => sum + num, 0)).toBe(3);

  expect(() => transaction(() => payFromPurse(me, quotePurchase("shop-buy", me, { cid: 6, num: 1, opennum: 1 })))).toThrow(
    "背包中的数量不足",
  );
  expect([me.money, countInBag(me.uid, 6)]).toEqual([6300, 0]);
});

test("expensive prizes are rare, and on average prizes are worth less than their keys", () => {
  let at = 0;
  const won = drawPrizes("copper", 10_000, () => (at++ + 0.5) / 10_000);
  const worth = [...won].reduce((sum, [{ price }, num]) => sum + price * num, 0) / 10_000;
  expect(worth / 600).toBeCloseTo(0.88, 1);
});

test("a frame is worn for its days, terms add up, and only one is worn at a time", () => {
  const me = person();
  putInBag(me.uid, 61, 2);
  putInBag(me.uid, 62);
  redeemThing(me, 61, 1);
  redeemThing(me, 61, 1);
  redeemThing(me, 62, 1);
  expect(avatarFrameOf(me)).toBe("header_62");
  setThingWorn(me.uid, 10_061, true);
  expect(avatarFrameOf(me)).toBe("header_61");
  shiftClock(13 * 86400_000);
  expect(avatarFrameOf(me)).toBe("header_61");
  shiftClock(86400_000);
  expect(avatarFrameOf(me)).toBe("");
});

test("only unused things can be given away, and only to friends", () => {
  const [me, ben] = [person(), person()];
  putInBag(me.uid, 61, 2);
  expect(() => giveThing(me, 61, 1, ben.uid)).toThrow("只能赠送给相互关注的好友");
  accountRelations.follow(me.uid, ben.uid);
  accountRelations.follow(ben.uid, me.uid);
  giveThing(me, 61, 1, ben.uid);
  expect([countInBag(me.uid, 61), countInBag(ben.uid, 61)]).toEqual([1, 1]);
  redeemThing(me, 61, 1);
  expect(() => giveThing(me, 10_061, 1, ben.uid)).toThrow("该物品不能赠送");
  expect(() => redeemThing(ben, 10_061, 1)).toThrow("背包中没有该物品");

  ben.deleted = 4; // gifts to a closed account would be lost
  expect(() => giveThing(me, 61, 1, ben.uid)).toThrow("只能赠送给相互关注的好友");
  expect(() => quotePurchase("chat-gift", me, { to: ben.uid, giftId: 1, giftNum: 1 })).toThrow("无法赠送给该用户");
});

test("a coupon for new payers works only after the first payment", () => {
  const [me, ben] = [person(10_000), person()];
  putInBag(me.uid, 53);
  const give = () =>
    transaction(() => payFromPurse(me, quotePurchase("chat-gift", me, { to: ben.uid, giftId: 9, giftNum: 1, ctype: "coupon" })));
  expect(give).toThrow("该优惠券仅限首次充值的全新用户使用");
  expect([me.money, countInBag(me.uid, 53), ben.charm]).toEqual([10_000, 1, 0]);
  me.paid = 3000;
  give();
  expect([me.money, countInBag(me.uid, 53), ben.charm]).toEqual([10_000 - 2300, 0, (3300 - 1000) / 2]);
});
