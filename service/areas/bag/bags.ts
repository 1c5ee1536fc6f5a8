import { requireIdempotency } from "../../server/once";
import type { Account } from "../../world/accounts";
import { unixNow } from "../../world/clock";
import { persistentMap } from "../../world/kept";
import { Refusal } from "../../world/Refusal";
import { type Commodity, type CommodityType, commodities } from "./commodities";
import { giftCatalog } from "./giftCatalog";

/** An entry of a bag: equal things and their number. */
export interface BagStack {
  id: number;
  cid: number;
  num: number;
  /** When the entry expires, in seconds. 0: never. */
  until: number;
  /** Whether the user has begun to use it. A used thing can no longer be given away. */
  used: boolean;
  worn: boolean;
}

const bags = persistentMap<number, Map<number, BagStack>>("belongings");
const [hour, day] = [3600, 86400];

export function requireCommodity(cid: unknown): Commodity {
  const commodity = commodities.get(Number(cid));
  if (!commodity) throw new Refusal("该物品不存在");
  return commodity;
}

/** Computes the id of an entry from its content, so that equal things always share one. */
const idOf = ({ cid, used, until }: Omit<BagStack, "id">) => cid + 10_000 * (used ? 1 : until / hour);

function add(uid: number, held: Omit<BagStack, "id">) {
  const id = idOf(held);
  const same = bags.get(uid)?.get(id);
  if (same) same.num += held.num;
  else bags.getOrCreateMap(uid).set(id, { id, ...held });
}

/** What is in a user's bag and has not expired. */
export const bagOf = (uid: number): BagStack[] =>
  [...(bags.get(uid)?.values() ?? [])].filter(({ until }) => !until || until > unixNow());

/** How many of a thing the user can still use or give away. */
export const countInBag = (uid: number, cid: number) =>
  bagOf(uid).reduce((sum, held) => sum + (held.cid === cid && !held.used ? held.num : 0), 0);

export function requireBagStack(uid: number, id: number): BagStack {
  const held = bagOf(uid).find((held) => held.id === id);
  if (!held) throw new Refusal("背包中没有该物品");
  return held;
}

export function putInBag(uid: number, cid: number, num = 1) {
  const { type, days } = requireCommodity(cid);
  // In whole hours, as `idOf` needs. Phones compute the last day in their own time zone.
  const until = type === "coupon" && days ? Math.floor(unixNow() / hour) * hour + days * day : 0;
  add(uid, { cid, num, until, used: false, worn: false });
}

/** Takes things out of the bag, those that expire first. Refuses if there are not enough. */
export function takeFromBag(uid: number, cid: number, num = 1) {
  requireIdempotency();
  if (!Number.isSafeInteger(num) || num < 1 || countInBag(uid, cid) < num) throw new Refusal("背包中的数量不足");
  let left = num;
  const stacks = bagOf(uid).filter((held) => held.cid === cid && !held.used);
  for (const held of stacks.sort((a, b) => a.until - b.until)) {
    const some = Math.min(left, held.num);
    left -= some;
    if (some === held.num) bags.get(uid)?.delete(held.id);
    else if (some) held.num -= some;
  }
}

/**
 * Takes a coupon out of the bag. Some coupons need a payment (`me.paid`), for which the current one in a payment app counts.
 */
export function spendCoupon(me: Account, cid: number) {
  if (requireCommodity(cid).coupon?.onlyNew && !me.paid)
    throw new Refusal("该优惠券仅限首次充值的全新用户使用，请充值后再来使用!");
  takeFromBag(me.uid, cid);
}

/** Puts a thing on or takes it off. Only one of each kind is worn at a time. */
export function setThingWorn(uid: number, id: number, on: boolean) {
  const { cid, used } = requireBagStack(uid, id);
  const { type } = requireCommodity(cid);
  if (!used) throw new Refusal("请先使用该物品");
  for (const held of bagOf(uid)) if (held.used && requireCommodity(held.cid).type === type) held.worn = on && held.id === id;
}

/** Puts a wearable thing on, which starts or extends its validity. */
export function activateWearable(uid: number, cid: number, num: number) {
  takeFromBag(uid, cid, num);
  const { days } = requireCommodity(cid);
  const fresh = { cid, num: 1, until: 0, used: true, worn: false };
  const id = idOf(fresh);
  const old = bagOf(uid).find((held) => held.id === id);
  const until = days && old?.until !== 0 ? (old?.until ?? unixNow()) + num * days * day : 0;
  bags.getOrCreateMap(uid).set(id, { ...fresh, id, until });
  setThingWorn(uid, id, true);
}

const wornOf = (uid: number, type: CommodityType) =>
  bagOf(uid).find(({ worn, cid }) => worn && requireCommodity(cid).type === type)?.cid ?? 0;

/** The mount that a user rides when he enters a room. */
export const mountOf = (uid: number) => giftCatalog.get(wornOf(uid, "mounts"));

/** The frame around a user's avatar. */
export function avatarFrameOf({ uid, title }: { uid: number; title: number }): string {
  const header = wornOf(uid, "header");
  if (header) return `header_${header}`;
  return title ? `title_${title}` : "";
}
