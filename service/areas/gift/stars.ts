import { now } from "../../world/clock";
import { persistentMap } from "../../world/kept";

const day = 86_400_000;

/** The number of the week. Weeks begin on Wednesday, Beijing time. */
export const starWeek = (at = now()) => Math.floor((at / day + 1 / 3 + 1) / 7);

const turns: [number, number][] = [[1, 3], [5, 7], [2, 6], [19, 9], [20, 10]]; // biome-ignore format: a week each

/** The ids of the two gifts that count in a week's rankings. */
export const starGifts = (week: number) => turns[week % turns.length] as [number, number];

type Side = "from" | "to";
/** How many of a gift each user gave or got, by week, gift and side. */
const stars = persistentMap<string, Map<number, number>>("stars");

export function noteStar(from: number, to: number, gift: number, number: number, at = now()) {
  const week = starWeek(at);
  if (!starGifts(week).includes(gift)) return;
  for (const [side, uid] of Object.entries({ from, to })) {
    const sums = stars.getOrCreateMap(`${week} ${gift} ${side}`);
    sums.set(uid, (sums.get(uid) ?? 0) + number);
  }
  for (const name of stars.keys()) if (Number.parseInt(name, 10) < starWeek() - 1) stars.delete(name);
}

/** The users who gave or got most of a gift in a week, the best first. Only this week and the one before it are stored. */
export const starRanking = (week: number, gift: number, side: Side) =>
  [...(stars.get(`${week} ${gift} ${side}`) ?? [])].map(([uid, number]) => ({ uid, number })).sort((a, b) => b.number - a.number);
