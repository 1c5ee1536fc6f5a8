import { randomInt } from "node:crypto";
import { type BoxGrade, boxGrades } from "../../../wire/gifts";
import { now } from "../../world/clock";
import { type GiftItem, giftCatalog } from "../bag/giftCatalog";

/** What a box may bring, by the ids of gifts. */
const prizes = {
  copper: [4, 6, 19, 3, 10, 8],
  silver: [3, 10, 7, 9, 8, 14],
  gold: [7, 9, 8, 14, 11, 15],
};
/** And one of these, which follow each other. */
const bests = { copper: [11, 12, 15], silver: [12, 15, 16], gold: [17, 16, 12] };
const turn = 3 * 3_600_000;

/** Copper, silver and gold follow each other among boxes and among keys. */
export const boxCid = (grade: BoxGrade) => 2 + boxGrades.indexOf(grade);
export const boxKeyCid = (grade: BoxGrade) => 5 + boxGrades.indexOf(grade);
/** Of a box or a key. */
export const gradeOf = (cid: number) => boxGrades.find((grade) => boxCid(grade) === cid || boxKeyCid(grade) === cid);
/** Of a box that is given away; a key of its grade pays for it. */
export const gradeOfGift = ({ kind, price }: GiftItem): BoxGrade | undefined =>
  kind === "box" ? (price > 5000 ? "gold" : "copper") : undefined;

/** The best that it may bring now. */
export const bestOf = (grade: BoxGrade) => bests[grade][Math.floor(now() / turn) % 3] ?? 0;
/** So many seconds later it is another one. */
export const nextBest = () => Math.ceil((turn - (now() % turn)) / 1000);

const luck = () => randomInt(2 ** 32) / 2 ** 32;

/** How likely each thing comes out of a box now. It comes the more rarely the dearer it is; on the whole boxes give back seven eighths of their keys. */
export function oddsOf(grade: BoxGrade): Map<GiftItem, number> {
  const things = [...prizes[grade], bestOf(grade)].flatMap((id) => giftCatalog.get(id) ?? []);
  const all = things.reduce((sum, { price }) => sum + 1 / price, 0);
  return new Map(things.map((thing) => [thing, 1 / thing.price / all]));
}

/** What so many boxes bring. */
export function drawPrizes(grade: BoxGrade, count: number, chance = luck): Map<GiftItem, number> {
  const odds = [...oddsOf(grade)];
  const won = new Map<GiftItem, number>();
  for (let left = count; left > 0; left--) {
    let place = chance();
    const [thing] = odds.find(([, odd]) => (place -= odd) < 0) ?? odds[0] ?? [];
    if (thing) won.set(thing, (won.get(thing) ?? 0) + 1);
  }
  return won;
}
