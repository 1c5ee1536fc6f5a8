/*
 * Fills the tips, star rankings, gift walls and the list of lucky users when the stored world has
 * loaded without any tips. One seeded source makes the choices in a fixed order, so an extra draw
 * changes all those after it. Gifts come first, then box prizes at the last 40 of the same
 * moments.
 */
import { boxGrades } from "../../../wire/gifts";
import { now } from "../../world/clock";
import { onWorldLoaded } from "../../world/kept";
import { seededRandom } from "../../world/seededRandom";
import { simulatedPeople } from "../../world/simulatedPeople";
import { giftCatalog, giftsOfKind } from "../bag/giftCatalog";
import { rooms } from "../room/rooms";
import { newestTips, noteTip } from "../room/tips";
import { drawPrizes } from "./luck";
import { noteLuck } from "./luckyOnes";
import { addToGiftWall } from "./received";
import { noteStar, starGifts, starWeek } from "./stars";

const luck = seededRandom("past");
const fortnight = 14 * 86_400_000;
const gifts = giftsOfKind("gift");
const numbers = [1, 1, 9, 52, 99];

/** Invents gifts of the past two weeks, most of them recent, so that the rankings of a new service are not empty. */
export function inventGifts() {
  const places = [...rooms.all.values()].filter(({ owner, closed }) => owner.simulated && !closed);
  const known = simulatedPeople.slice(0, 30);
  const favourites = new Map(
    simulatedPeople.map((who) => [who, [luck.pickFrom(known), luck.pickFrom(known), luck.pickFrom(known)]]),
  );
  // Cubing draws the moments towards now: 0.5 becomes 0.125, which is 1.75 days ago instead of 7.
  // Sorting puts the oldest first, as the entries would have come in.
  const moments = Array.from({ length: 900 }, () => now() - 60_000 - luck.next() ** 3 * fortnight).sort((a, b) => a - b);
  for (const at of moments) {
    const from = luck.pickFrom(simulatedPeople);
    const to = luck.pickFrom(favourites.get(from) ?? known);
    const maxPrice = from.paid / 20; // nobody spends everything at once
    const gift = luck.next() < 0.5 ? giftCatalog.get(luck.pickFrom(starGifts(starWeek(at)))) : luck.pickFrom(gifts);
    if (!gift || gift.price > maxPrice || from === to) continue;
    // This list cannot be empty, since the price itself fits and 1 is among the numbers. With a
    // limit of 1000 and a price of 100, it is 1, 1 and 9.
    const number = luck.pickFrom(numbers.filter((number) => gift.price * number <= maxPrice));
    noteTip(luck.pickFrom(places), from.uid, to.uid, gift, number, at);
    noteStar(from.uid, to.uid, gift.id, number, at);
    addToGiftWall(to, gift, number);
  }
  for (const at of moments.slice(-40)) {
    const [grade, count] = [luck.pickFrom(boxGrades), luck.int(1, 11)];
    noteLuck(
      luck.pickFrom(simulatedPeople),
      luck.pickFrom(places).config.rid,
      grade,
      count,
      drawPrizes(grade, count, luck.next),
      at,
    );
  }
}

// Existing tips stop a second run, which would add to the walls again after a restart.
onWorldLoaded(() => {
  if (!newestTips().length) inventGifts();
});
