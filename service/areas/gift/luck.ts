import { randomInt } from "node:crypto";
import { type BoxGrade, boxGrades } from "../../../wire/gifts";
import { now } from "../../world/clock";
import { type GiftItem, giftCatalog } from "../bag/giftCatalog";

/** The prizes of each box, by gift id. */
const prizes = {
  copper: [4, 6, 19, 3, 10, 8],
  silver: [3, 10, 7, 9, 8, 14],
  gold: [7, 9, 8, 14, 11, 15],
};
/** The best prize of each box. The three take turns. */
const bests = { copper: [11, 12, 15], silver: [12, 15, 16], gold: [17, 16, 12] };
const turn = 3 * 3_600_000;

/** The cids of boxes, and of keys below. Each grade is one more than the grade before. */
export const boxCid = (grade: BoxGrade) => 2 + boxGrades.indexOf(grade);
export const boxKeyCid = (grade: BoxGrade) => 5 + boxGrades.indexOf(grade);
/** The grade of a box or a key. */
export const boxGradeOf = (cid: number) => boxGrades.find((grade) => boxCid(grade) === cid || boxKeyCid(grade) === cid);
/** The grade of a box that is sold as a gift. A key of this grade can pay for it. */
export const gradeOfGift = ({ kind, price }: GiftItem): BoxGrade | undefined =>
  kind === "box" ? (price > 5000 ? "gold" : "copper") : undefined;

/** The best prize of a grade now. */
export const bestPrizeOf = (grade: BoxGrade) => bests[grade][Math.floor(now() / turn) % 3] ?? 0;
/** The seconds until the best prizes change. */
export const secondsToNextPrize = () => Math.ceil((turn - (now() % turn)) / 1000);

const luck = () => randomInt(2 ** 32) / 2 ** 32;

/** The probability of each prize now. Expensive ones are rarer. On average, prizes are worth seven eighths of the keys. */
export function oddsOf(grade: BoxGrade): Map<GiftItem, number> {
  const things = [...prizes[grade], bestPrizeOf(grade)].flatMap((id) => giftCatalog.get(id) ?? []);
  const all = things.reduce((sum, { price }) => sum + 1 / price, 0);
  return new Map(things.map((thing) => [thing, 1 / thing.price / all]));
}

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
