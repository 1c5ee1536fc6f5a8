/*
 * Gives a world without tips two weeks of gifts and lucky prizes. Each gift goes to the room's
 * tips, the stars and the receiver's wall with the same number, which keeps the three in
 * agreement. The prizes reuse the latest 40 moments.
 */
import { grades } from "../../../wire/gifts";
import { chance } from "../../world/chance";
import { now } from "../../world/clock";
import { onceRead } from "../../world/kept";
import { people } from "../../world/people";
import { goods, goodsOf } from "../bag/goods";
import { rooms } from "../room/rooms";
import { newestTips, noteTip } from "../room/tips";
import { drawPrizes } from "./luck";
import { noteLuck } from "./luckyOnes";
import { hangOnWall } from "./received";
import { noteStar, starGifts, starWeek } from "./stars";

const luck = chance("past");
const fortnight = 14 * 86_400_000;
const gifts = goodsOf("gift");
const numbers = [1, 1, 9, 52, 99];

/** A new world has a past, or its rankings would be empty at first: most of it was lately. */
export function inventGifts() {
  const places = [...rooms.all.values()].filter(({ owner, closed }) => owner.simulated && !closed);
  const known = people.slice(0, 30);
  // Three picks from the first 30 people, possibly the same one twice, so that gifts gather on a
  // few pairs.
  const favourites = new Map(people.map((who) => [who, [luck.of(known), luck.of(known), luck.of(known)]]));
  // A draw of 0.1 lies about 20 minutes back, and one of 0.9 about ten days, plus the minute that
  // keeps all of them in the past.
  const moments = Array.from({ length: 900 }, () => now() - 60_000 - luck.next() ** 3 * fortnight).sort((a, b) => a - b);
  for (const at of moments) {
    const from = luck.of(people);
    const to = luck.of(favourites.get(from) ?? known);
    const most = from.paid / 20; // nobody gives all that he has at once
    const gift = luck.next() < 0.5 ? goods.get(luck.of(starGifts(starWeek(at)))) : luck.of(gifts);
    // Skipped moments are not replaced, so fewer than 900 gifts result.
    if (!gift || gift.price > most || from === to) continue;
    const number = luck.of(numbers.filter((number) => gift.price * number <= most));
    noteTip(luck.of(places), from.uid, to.uid, gift, number, at);
    noteStar(from.uid, to.uid, gift.id, number, at);
    hangOnWall(to, gift, number);
  }
  // The moments are sorted, so the last 40 are the newest, still in rising order for a list that
  // is read backwards.
  for (const at of moments.slice(-40)) {
    const [grade, count] = [luck.of(grades), luck.int(1, 11)];
    noteLuck(luck.of(people), luck.of(places).config.rid, grade, count, drawPrizes(grade, count, luck.next), at);
  }
}

onceRead(() => {
  if (!newestTips().length) inventGifts();
});
