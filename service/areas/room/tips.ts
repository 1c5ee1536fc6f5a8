import { accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { DiskTable, nextId, persistentMap } from "../../world/kept";
import { sortLazily } from "../../world/sortLazily";
import type { GiftItem } from "../bag/giftCatalog";
import type { Room } from "./Room";

/** What one person gave another one in a room. Money in cents. */
interface Pair {
  from: number;
  to: number;
  total: number;
  /** In the week that is named. */
  recent: number;
  week: number;
  /** In the month that is named, as "2025-06". */
  monthly?: number;
  month?: string;
}

interface Tip {
  from: number;
  to: number;
  money: number;
  at: number;
}

/** Among the rooms: the whole house. */
export const allRooms = 0;

const pairs = persistentMap<number, Map<string, Pair>>("tippers");
const days = persistentMap<number, Map<string, number>>("tipDays");
const tips = new DiskTable<Tip>("tips");
/** The newest of the whole house. */
const newest = persistentMap<number, Tip & { rid: number; gift: number; number: number }>("newestTips");
const most = 100;

const day = 86_400_000;
/** The house keeps the time of Beijing. */
const inBeijing = (at: number) => at + day / 3;
/** Weeks begin on Monday; what stands behind the point is gone of this one. */
export const weeksAt = (at: number) => (inBeijing(at) / day + 3) / 7;
const weekAt = (at: number) => Math.floor(weeksAt(at));
const dateAt = (at: number) => new Date(inBeijing(at)).toISOString().slice(0, 10);
const monthAt = (at: number) => dateAt(at).slice(0, 7);

/** The week in which each place was last tidied. */
const tidied = new Map<number, number>();

/** Of what simulated people gave each other weeks ago only the most is remembered: they give for ever. */
function tidy(place: number) {
  const week = weekAt(now());
  if (tidied.get(place) === week) return;
  tidied.set(place, week);
  const all = pairs.getOrCreateMap(place);
  const best = new Set([...pairsOf(place)].slice(0, most));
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

/** What rankings and incomes are made of: so many of a gift went from one to another. */
export function noteTip({ config: { rid }, owner }: Room, from: number, to: number, gift: GiftItem, number: number, at = now()) {
  const money = gift.price * number;
  for (const place of [rid, allRooms]) notePair(place, from, to, money, at);
  const date = dateAt(at);
  days.getOrCreateMap(rid).set(date, (days.get(rid)?.get(date) ?? 0) + money);
  if (!owner.simulated) tips.put({ from, to, money, at }, rid, nextId("tip"));
  const turn = nextId("newestTip");
  newest.set(turn, { from, to, money, at, rid, gift: gift.id, number });
  newest.delete(turn - most);
}

/** In any room, the newest first. */
export const newestTips = () => [...newest.values()].reverse();

/** The newest first. */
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

/** Who gave or got most this week. */
export function weeklyTipRanking(rid: number, side: "from" | "to") {
  const thisWeek = weekAt(now());
  return sumsOf(rid, side, ({ week, recent }) => (week === thisWeek ? recent : 0));
}
/** Who gave most this month. */
export function giversOfMonth(rid: number) {
  const thisMonth = monthAt(now());
  return sumsOf(rid, "from", ({ month, monthly = 0 }) => (month === thisMonth ? monthly : 0));
}
/** Who gave most, ever. */
export const giversOf = (rid: number) => sumsOf(rid, "from", ({ total }) => total);

/** Who was the most generous to whom, ever. */
export const pairsOf = (rid: number) => sortLazily(pairs.get(rid)?.values() ?? [], ({ total }) => total);
export const givenTo = (from: number, to: number) => pairs.get(allRooms)?.get(`${from} ${to}`)?.total ?? 0;
