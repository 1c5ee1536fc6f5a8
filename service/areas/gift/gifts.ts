import { grades } from "../../../wire/gifts";
import { type Account, accounts } from "../../world/accounts";
import { kept } from "../../world/kept";
import { Refusal } from "../../world/Refusal";
import { book } from "../pay/purse";
import type { Wish } from "../pay/sales";
import { reward } from "../rewards/rewards";
import { commodityOf, countOf, take } from "./bags";
import { cidOfGift, commodities, pieces } from "./commodities";
import { type Good, goods } from "./goods";
import { boxOf, drawPrizes, gradeOfGift, keyOf } from "./luck";

/** Of a gift's price its receiver may take out so much. */
export const usualShare = 0.5;
const most = 999;

export function giftOf(id: unknown): Good {
  const good = goods.get(Number(id));
  if (!good || good.kind === "mounts") throw new Refusal("礼物已下架，请重新选择");
  return good;
}

export function countIn(number: unknown): number {
  const count = Number(number);
  if (!Number.isSafeInteger(count) || count < 1 || count > most) throw new Refusal("礼物数量有误");
  return count;
}

/** What in somebody's bag pays for a gift: itself, the key of a box, or a coupon that takes something off. */
export function stocksFor(uid: number, good: Good) {
  const grade = gradeOfGift(good);
  const coupons = [...commodities.values()].filter(({ coupon }) => coupon?.type === "gift" && coupon.of === good.id);
  const whole = grade ? { ctype: "key" as const, cid: keyOf(grade) } : { ctype: "gift" as const, cid: cidOfGift(good.id) };
  return [whole, ...coupons.map(({ cid }) => ({ ctype: "coupon" as const, cid }))]
    .map((stock) => ({ ...stock, num: countOf(uid, stock.cid), coupon: commodityOf(stock.cid).coupon }))
    .filter(({ num }) => num > 0);
}

/** What so many of a gift cost this giver, who names what in his bag shall pay. `use` takes it out. */
export function priceFor(giver: Account, good: Good, total: number, { ctype }: Wish) {
  const full = good.price * total;
  if (!ctype) return { price: full, use() {} };
  const stock = stocksFor(giver.uid, good).find((stock) => stock.ctype === ctype);
  if (!stock || (!stock.coupon && stock.num < total)) throw new Refusal("背包中的物品已用完，请重新选择");
  const { cid, coupon } = stock;
  if (!coupon) return { price: 0, use: () => take(giver.uid, cid, total) };
  return { price: Math.max(0, full - coupon.off), use: () => useCoupon(giver, cid) };
}

/** Who pays with a payment app has paid in before this is asked. */
export function useCoupon(me: Account, cid: number) {
  if (commodityOf(cid).coupon?.onlyNew && !me.paid) throw new Refusal("该优惠券仅限首次充值的全新用户使用，请充值后再来使用!");
  take(me.uid, cid);
}

/** What is given when this is paid for: out of a box comes something else. */
export function contentOf(good: Good, count: number): Map<Good, number> {
  const grade = gradeOfGift(good);
  return grade ? drawPrizes(grade, count) : new Map([[good, count]]);
}

/** What gifts bring is charm; money comes from orders and red envelopes. */
export function earn(who: Account, { price, name }: Pick<Good, "price" | "name">, count: number, share = usualShare) {
  if (who.simulated && !accounts.isLoggedIn(who.uid)) return; // nobody takes it out, and each would be noted for ever
  const cents = Math.floor(price * count * share);
  who.charm += cents;
  book(who, "income", cents, `收到礼物 ${name} x${count}`, { _in_c_b: cents });
}

const given = kept<number, number>("given");
/** Each time that somebody has given away so much, a box falls into his bag, and a piece with it. */
const step = 5000;

export function dropBoxes({ uid, simulated, boxes }: Account, cents: number) {
  if (simulated || !boxes || cents <= 0) return;
  const sum = (given.get(uid) ?? 0) + cents;
  given.set(uid, sum);
  const turn = Math.floor(sum / step);
  const num = turn - Math.floor((sum - cents) / step);
  if (!num) return;
  const box = boxOf(grades[turn % 3] ?? "copper");
  reward(uid, [[box, num], [pieces[turn % 4] ?? 0, num]]); // biome-ignore format: a pair each
}
