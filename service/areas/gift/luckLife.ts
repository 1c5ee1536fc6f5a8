import { grades } from "../../../wire/gifts";
import { chance } from "../../world/chance";
import { now } from "../../world/clock";
import { everyNow } from "../../world/habits";
import { onceRead } from "../../world/kept";
import { people } from "../../world/people";
import { presence } from "../../world/presence";
import { put } from "../bag/bags";
import { pieces } from "../bag/commodities";
import { goods } from "../bag/goods";
import { rooms } from "../room/rooms";
import { newestTips, noteTip } from "../room/tips";
import { joinPieces, openBoxes } from "./boxes";
import { boxOf, drawPrizes, keyOf } from "./luck";
import { noteLuck } from "./luckyOnes";
import { noteStar, starGifts, starWeek } from "./stars";

const luck = chance("luck");

/** Somebody in a room tries his luck, and the others see what it brings. */
everyNow(15_000, () => {
  const who = luck.of(people);
  const rid = presence.roomOf(who.uid)?.rid;
  const count = luck.of([1, 1, 2, 5]);
  if (luck.next() < 0.2) {
    for (const cid of pieces) put(who.uid, cid, count);
    return joinPieces(who, count, rid);
  }
  const grade = luck.of(grades);
  for (const cid of [boxOf(grade), keyOf(grade)]) put(who.uid, cid, count);
  openBoxes(who, grade, count, rid);
});

const fortnight = 14 * 86_400_000;
const gifts = [...goods.values()].filter(({ kind }) => kind === "gift");

/** A new world has a past, or its rankings would be empty at first: most of it was lately. */
onceRead(() => {
  if (newestTips().length) return;
  const places = [...rooms.all.values()].filter(({ owner, closed }) => owner.simulated && !closed);
  const moments = Array.from({ length: 900 }, () => now() - 60_000 - luck.next() ** 3 * fortnight).sort((a, b) => a - b);
  for (const at of moments) {
    const [from, to] = [luck.of(people), luck.of(people.slice(0, 30))];
    const isStar = luck.next() < 0.5;
    const gift = isStar ? goods.get(luck.of(starGifts(starWeek(at)))) : luck.of(gifts);
    if (!gift || from === to) continue;
    const [room, number] = [luck.of(places), isStar ? luck.of([1, 9, 52, 99]) : 1];
    noteTip(room, from.uid, to.uid, gift, number, at);
    noteStar(from.uid, to.uid, gift.id, number, at);
  }
  for (const at of moments.slice(-40)) {
    const [grade, count] = [luck.of(grades), luck.int(1, 11)];
    noteLuck(luck.of(people), luck.of(places).config.rid, grade, count, drawPrizes(grade, count, luck.next), at);
  }
});
