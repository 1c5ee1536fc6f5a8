import { grades } from "../../../wire/gifts";
import { chance } from "../../world/chance";
import { everyNow } from "../../world/habits";
import { people } from "../../world/people";
import { presence } from "../../world/presence";
import { putInBag } from "../bag/bags";
import { pieceCids } from "../bag/commodities";
import { joinPieces, openBoxes } from "./boxes";
import { boxOf, keyOf } from "./luck";

const luck = chance("luck");

/** Somebody in a room tries his luck, and the others see what it brings. */
everyNow(15_000, () => {
  const who = luck.of(people);
  const rid = presence.roomOf(who.uid)?.rid;
  const count = luck.of([1, 1, 2, 5]);
  if (luck.next() < 0.2) {
    for (const cid of pieceCids) putInBag(who.uid, cid, count);
    return joinPieces(who, count, rid);
  }
  const grade = luck.of(grades);
  for (const cid of [boxOf(grade), keyOf(grade)]) putInBag(who.uid, cid, count);
  openBoxes(who, grade, count, rid);
});
