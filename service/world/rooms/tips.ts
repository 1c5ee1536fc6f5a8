import { now } from "../clock";
import { kept, next, Shelf } from "../kept";
import type { Room } from "./Room";

/** What one person gave another one in a room. Money in cents. */
interface Pair {
  from: number;
  to: number;
  total: number;
  /** In the week that is named. */
  recent: number;
  week: number;
}

interface Tip {
  from: number;
  to: number;
  money: number;
  at: number;
}

const pairs = kept<number, Map<string, Pair>>("tippers");
const days = kept<number, Map<string, number>>("tipDays");
const tips = new Shelf<Tip>("tips");

const day = 86_400_000;
/** The house keeps the time of Beijing. */
const today = () => now() + day / 3;
/** From Monday on. */
const thisWeek = () => Math.floor((today() / day + 3) / 7);

export function noteTip({ config: { rid }, owner }: Room, from: number, to: number, money: number) {
  const ofRoom = pairs.inner(rid);
  const name = `${from} ${to}`;
  const pair = ofRoom.get(name) ?? ofRoom.add(name, { from, to, total: 0, recent: 0, week: 0 });
  pair.recent = money + (pair.week === thisWeek() ? pair.recent : 0);
  pair.week = thisWeek();
  pair.total += money;
  const date = new Date(today()).toISOString().slice(0, 10);
  days.inner(rid).set(date, (days.get(rid)?.get(date) ?? 0) + money);
  if (!owner.simulated) tips.put({ from, to, money, at: now() }, rid, next("tip"));
}

/** The newest first. */
export const tipsOf = (rid: number) => tips.before(rid);
export const incomeOf = (rid: number) => [...(days.get(rid) ?? [])].map(([date, money]) => ({ date, money })).reverse();

/** Who gave or got most this week. */
export function weekOf(rid: number, side: "from" | "to") {
  const sums = new Map<number, number>();
  for (const pair of pairs.get(rid)?.values() ?? [])
    if (pair.week === thisWeek()) sums.set(pair[side], (sums.get(pair[side]) ?? 0) + pair.recent);
  return [...sums].map(([uid, money]) => ({ uid, money })).sort((a, b) => b.money - a.money);
}

/** Who was the most generous to whom, ever. */
export const pairsOf = (rid: number) => [...(pairs.get(rid)?.values() ?? [])].sort((a, b) => b.total - a.total);
