import { accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { DiskTable, nextId, persistentMap } from "../../world/kept";
import { sortLazily } from "../../world/sortLazily";
import type { GiftItem } from "../bag/giftCatalog";
import type { Room } from "./Room";

/** The sums that one user gave another in a room, in cents. */
interface Pair {
  from: number;
  to: number;
  total: number;
  /** The sum of the gifts in the week `week`. */
  recent: number;
  week: number;
  /** The sum of the gifts in the month `month`, such as "2025-06". */
  monthly?: number;
  month?: string;
}

interface Tip {
  from: number;
  to: number;
  money: number;
  at: number;
}

/** The key for the gifts of all rooms together. Other keys are room numbers. */
export const allRoomsKey = 0;

const pairs = persistentMap<number, Map<string, Pair>>("tippers");
const days = persistentMap<number, Map<string, number>>("tipDays");
const tips = new DiskTable<Tip>("tips");
/** The newest gifts in all rooms. */
const newest = persistentMap<number, Tip & { rid: number; gift: number; number: number }>("newestTips");
const maxEntries = 100;

const day = 86_400_000;
/** Shifts a time to that of Beijing, in which days, weeks and months are counted. */
const inBeijing = (at: number) => at + day / 3;
/** The number of the week, which begins on Monday. The fraction is the part of it that has passed. */
export const fractionalWeekAt = (at: number) => (inBeijing(at) / day + 3) / 7;
const weekAt = (at: number) => Math.floor(fractionalWeekAt(at));
const dateAt = (at: number) => new Date(inBeijing(at)).toISOString().slice(0, 10);
const monthAt = (at: number) => dateAt(at).slice(0, 7);

/** By room, or `allRoomsKey`: the week in which old gifts were last deleted. */
const tidied = new Map<number, number>();

/** Forgets old gifts between simulated people, except the largest sums, or the data would grow for ever. */
function tidy(place: number) {
  const week = weekAt(now());
  if (tidied.get(place) === week) return;
  tidied.set(place, week);
  const all = pairs.getOrCreateMap(place);
  const best = new Set([...pairsOf(place)].slice(0, maxEntries));
  const isReal = (uid: number) => accounts.get(uid)?.simulated === false;
  for (const [name, pair] of [...all]) {
    if (pair.week < week - 1 && !best.has(pair) && !isReal(pair.from) && !isReal(pair.to)) all.delete(name);
  }
}

function notePair(place: number, from: number, to: number, money: number, at: number) {
  tidy(place);
  const [week, month] = [weekAt(at), monthAt(at)];
  const known = pairs.getOrCreateMap(place);
  const name = `${from} ${to}`;
  const pair = known.get(name) ?? known.add(name, { from, to, total: 0, recent: 0, week: 0 });
  pair.recent = money + (pair.week === week ? pair.recent : 0);
  pair.week = week;
  pair.monthly = money + (pair.month === month ? (pair.monthly ?? 0) : 0);
  pair.month = month;
  pair.total += money;
}

/** Records a gift for rankings, incomes and the room's log. */
export function noteTip({ config: { rid }, owner }: Room, from: number, to: number, gift: GiftItem, number: number, at = now()) {
  const money = gift.price * number;
  for (const place of [rid, allRoomsKey]) notePair(place, from, to, money, at);
  const date = dateAt(at);
  days.getOrCreateMap(rid).set(date, (days.get(rid)?.get(date) ?? 0) + money);
  if (!owner.simulated) tips.put({ from, to, money, at }, rid, nextId("tip"));
  const turn = nextId("newestTip");
  newest.set(turn, { from, to, money, at, rid, gift: gift.id, number });
  newest.delete(turn - maxEntries);
}

/** Gifts in all rooms, the newest first. */
export const newestTips = () => [...newest.values()].reverse();

/** Gifts in a room, the newest first. */
export const tipsOf = (rid: number) => tips.before(rid);
export const incomeOf = (rid: number) => [...(days.get(rid) ?? [])].map(([date, money]) => ({ date, money })).reverse();

function sumsOf(rid: number, side: "from" | "to", worthOf: (pair: Pair) => number) {
  const sums = new Map<number, number>();
  for (const pair of pairs.get(rid)?.values() ?? []) {
    const money = worthOf(pair);
    if (money) sums.set(pair[side], (sums.get(pair[side]) ?? 0) + money);
  }
  return [...sums].map(([uid, money]) => ({ uid, money })).sort((a, b) => b.money - a.money);
}

/** Users by what they gave or received this week, the highest first. */
export function weeklyTipRanking(rid: number, side: "from" | "to") {
  const thisWeek = weekAt(now());
  return sumsOf(rid, side, ({ week, recent }) => (week === thisWeek ? recent : 0));
}
/** Users by what they gave this month, the highest first. */
export function giversOfMonth(rid: number) {
  const thisMonth = monthAt(now());
  return sumsOf(rid, "from", ({ month, monthly = 0 }) => (month === thisMonth ? monthly : 0));
}
/** Users by all that they gave, the highest first. */
export const giversOf = (rid: number) => sumsOf(rid, "from", ({ total }) => total);

/** Pairs of users by all that one gave the other, the highest first. */
export const pairsOf = (rid: number) => sortLazily(pairs.get(rid)?.values() ?? [], ({ total }) => total);
export const giftWorthGiven = (from: number, to: number) => pairs.get(allRoomsKey)?.get(`${from} ${to}`)?.total ?? 0;
