import { requireOnce } from "../../server/once";
import type { Account } from "../../world/accounts";
import { unixNow } from "../../world/clock";
import { persistentMap } from "../../world/kept";
import { Refusal } from "../../world/Refusal";
import { type Commodity, type CommodityType, commodities } from "./commodities";
import { giftCatalog } from "./giftCatalog";

/** So many of one thing in somebody's bag. */
export interface Held {
  id: number;
  cid: number;
  num: number;
  /** In seconds; 0: for ever. */
  until: number;
  /** Its time has begun, and it is his alone. */
  used: boolean;
  worn: boolean;
}

const bags = persistentMap<number, Map<number, Held>>("belongings");
const [hour, day] = [3600, 86400];

export function commodityOf(cid: unknown): Commodity {
  const commodity = commodities.get(Number(cid));
  if (!commodity) throw new Refusal("该物品不存在");
  return commodity;
}

/** Things that are the same share an entry, and the entry's id says what they are: whatever a start of the program puts in finds its place. */
const idOf = ({ cid, used, until }: Omit<Held, "id">) => cid + 10_000 * (used ? 1 : until / hour);

function add(uid: number, held: Omit<Held, "id">) {
  const id = idOf(held);
  const same = bags.get(uid)?.get(id);
  if (same) same.num += held.num;
  else bags.getOrCreateMap(uid).set(id, { id, ...held });
}

/** What somebody has, and what has not run out. */
export const bagOf = (uid: number): Held[] =>
  [...(bags.get(uid)?.values() ?? [])].filter(({ until }) => !until || until > unixNow());

/** How many of a thing he could still use or give away. */
export const countInBag = (uid: number, cid: number) =>
  bagOf(uid).reduce((sum, held) => sum + (held.cid === cid && !held.used ? held.num : 0), 0);

export function findInBag(uid: number, id: number): Held {
  const held = bagOf(uid).find((held) => held.id === id);
  if (!held) throw new Refusal("背包中没有该物品");
  return held;
}

export function putInBag(uid: number, cid: number, num = 1) {
  const { type, days } = commodityOf(cid);
  // to the hour: the phone that tells of it reckons its last day by a calendar of its own
  const until = type === "coupon" && days ? Math.floor(unixNow() / hour) * hour + days * day : 0;
  add(uid, { cid, num, until, used: false, worn: false });
}

/** Takes what runs out first, and refuses to take what is not there. */
export function takeFromBag(uid: number, cid: number, num = 1) {
  requireOnce();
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

/** Who pays with a payment app has paid in before this is asked. */
export function spendCoupon(me: Account, cid: number) {
  if (commodityOf(cid).coupon?.onlyNew && !me.paid) throw new Refusal("该优惠券仅限首次充值的全新用户使用，请充值后再来使用!");
  takeFromBag(me.uid, cid);
}

/** Of each kind one is worn at a time. */
export function wearThing(uid: number, id: number, on: boolean) {
  const { cid, used } = findInBag(uid, id);
  const { type } = commodityOf(cid);
  if (!used) throw new Refusal("请先使用该物品");
  for (const held of bagOf(uid)) if (held.used && commodityOf(held.cid).type === type) held.worn = on && held.id === id;
}

/** Begins the time of something to wear, or adds to it. */
export function startWearing(uid: number, cid: number, num: number) {
  takeFromBag(uid, cid, num);
  const { days } = commodityOf(cid);
  const fresh = { cid, num: 1, until: 0, used: true, worn: false };
  const id = idOf(fresh);
  const old = bagOf(uid).find((held) => held.id === id);
  const until = days && old?.until !== 0 ? (old?.until ?? unixNow()) + num * days * day : 0;
  bags.getOrCreateMap(uid).set(id, { ...fresh, id, until });
  wearThing(uid, id, true);
}

const wornOf = (uid: number, type: CommodityType) =>
  bagOf(uid).find(({ worn, cid }) => worn && commodityOf(cid).type === type)?.cid ?? 0;

/** What somebody rides when he comes into a room. */
export const mountOf = (uid: number) => giftCatalog.get(wornOf(uid, "mounts"));

/** What he wears round his picture. */
export function avatarFrameOf({ uid, title }: { uid: number; title: number }): string {
  const header = wornOf(uid, "header");
  if (header) return `header_${header}`;
  return title ? `title_${title}` : "";
}
