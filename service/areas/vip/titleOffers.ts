import { renewalAmount, type TitleOffer, titleNames, titlePrice } from "../../../wire/vip";
import { registerCommand } from "../../server/control";
import type { Account } from "../../world/accounts";
import { unixNow } from "../../world/clock";
import { persistentMap } from "../../world/kept";
import { Refusal } from "../../world/Refusal";
import { countInBag, spendCoupon, takeFromBag } from "../bag/bags";
import { commodities } from "../bag/commodities";
import { addStatementEntry } from "../pay/purse";
import { registerSale } from "../pay/sales";
import { registerStoreProduct } from "../pay/storeSales";
import { grantTitle, titleEndTimes } from "./titles";

/** For each title the price of a month, and the money that its buyer gets back. In whole cents. */
const prices = [
  [12_800, 3000],
  [32_800, 8000],
  [88_800, 26_000],
  [288_800, 90_000],
  [888_800, 300_000],
] as const;
/** How many times faster the VIP level grows, by title. */
export const vipGrowthByTitle = [1, 1.2, 1.5, 2, 2.5, 3];

const month = 30;
const day = 86_400;
/** How long an ended title can still be renewed, in seconds. */
const grace = 30 * day;

const sales = persistentMap<string, number>("titleSales");
/** The factor for the price of a new title during a sale. The buyer gets no money back then. */
const off = 0.8;
export function currentTitleSale(): false | { end_time: number } {
  const end_time = sales.get("end") ?? 0;
  return end_time > unixNow() && { end_time };
}

type Stock = Pick<TitleOffer, "cid" | "cnum" | "ctype" | "duction_money">;

/** What in the bag can pay for a title: cards for all months, or a coupon. */
function stockFor(uid: number, level: number, months: number, renews: boolean, price: number): Stock {
  const held = [...commodities.values()]
    .filter((one) => one.renews === renews)
    .map((one) => ({ ...one, num: countInBag(uid, one.cid) }));
  const card = held.find(({ type, title, days, num }) => type === "title" && title === level && days >= month && num >= months);
  if (card) return { cid: card.cid, cnum: card.num, ctype: "title", duction_money: price };
  const coupon = held.find(({ coupon, num }) => coupon?.type === "title" && coupon.of === level && num > 0);
  return {
    cid: coupon?.cid ?? 0,
    cnum: coupon?.num ?? 0,
    ctype: coupon ? "coupon" : "",
    duction_money: coupon?.coupon?.off ?? 0,
  };
}

function offer({ uid }: Account, level: number, months: number, end = 0): TitleOffer {
  const [full = 0, given = 0] = prices[level - 1] ?? [];
  const isCheap = !end && !!currentTitleSale();
  const price = Math.round(full * months * (isCheap ? off : 1));
  return {
    id: end ? level * 100 + months : level,
    level,
    name: titleNames[level - 1] ?? "",
    price,
    org_price: full * months,
    money: isCheap ? 0 : given * months,
    month: months,
    state: !end ? "no" : end > unixNow() ? "ok" : "end",
    dateline: end,
    sales_type: isCheap ? "first" : "",
    expacc: vipGrowthByTitle[level] ?? 1,
    ...stockFor(uid, level, months, end > 0, price),
  };
}

/** Offers for titles above the user's own, and for renewing his own. */
export function titleOffersFor(me: Account): { first: TitleOffer[]; continue: TitleOffer[] } {
  const [level, end] = [...titleEndTimes(me.uid)].filter(([, end]) => end + grace > unixNow()).sort(([a], [b]) => b - a)[0] ?? [
    0, 0,
  ];
  const isOpen = level >= me.title && level > 0;
  const higher = prices.map((_, index) => index + 1).filter((one) => one > me.title && !(isOpen && one === level));
  return {
    first: higher.map((one) => offer(me, one, 1)),
    continue: isOpen ? [1, 3, 6, 12].map((months) => offer(me, level, months, end)) : [],
  };
}

/** Sells a title. The request only chooses the offer and a thing from the bag: the price comes from the offer. */
registerSale("title", (me, { tid, cid }) => {
  const { first, continue: renewals } = titleOffersFor(me);
  const chosen = [...first, ...renewals].find(({ id }) => id === Number(tid));
  if (!chosen) throw new Refusal("价格已变动，请重新打开后再试");
  if (Number(cid) && chosen.cid !== Number(cid)) throw new Refusal("背包中的物品已用完，请重新选择");
  const { level, name, month: months, state, ctype } = chosen;
  const isHeld = state !== "no";
  const uses = Number(cid) > 0;
  return {
    price: titlePrice(chosen.price, uses ? chosen.duction_money : 0, isHeld) * 100,
    subject: `${isHeld ? "续费" : "开通"}爵位 ${name} ${months}个月`,
    fulfill() {
      if (uses && ctype === "title") takeFromBag(me.uid, chosen.cid, months);
      if (uses && ctype === "coupon") spendCoupon(me, chosen.cid);
      grantTitle(me, level, months * month);
      const gift = uses ? 0 : Math.trunc(renewalAmount(chosen.money, isHeld) / 100) * 100;
      if (!gift) return;
      me.money += gift;
      addStatementEntry(me, "give", gift, `开通${name}赠送`, { _in_a: gift });
    },
  };
});

registerStoreProduct("com.qo.vrk.vip.1", { price: prices[0][0], hand: (buyer) => grantTitle(buyer, 1, month) });

declare module "../../server/control" {
  interface Commands {
    /** Starts a sale of titles for some days. */
    titleSale(args: { days: number }): void;
  }
}

registerCommand("titleSale", ({ days }) => sales.set("end", unixNow() + days * day));
