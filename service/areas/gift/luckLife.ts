/*
 * Every 15 seconds, lets a random simulated user open boxes or join pieces, through the same
 * functions that do it for others.
 */
import { boxGrades } from "../../../wire/gifts";
import { scheduleBots } from "../../world/botSchedule";
import { presence } from "../../world/presence";
import { seededRandom } from "../../world/seededRandom";
import { simulatedPeople } from "../../world/simulatedPeople";
import { putInBag } from "../bag/bags";
import { pieceCids } from "../bag/commodities";
import { exchangePieces, openBoxes } from "./boxes";
import { boxCid, boxKeyCid } from "./luck";

const luck = seededRandom("luck");

/** A simulated user opens boxes or joins pieces in his room. */
scheduleBots(15_000, () => {
  const who = luck.pickFrom(simulatedPeople);
  const rid = presence.roomOf(who.uid)?.rid;
  // The doubled 1 makes a single box or piece half of all cases.
  const count = luck.pickFrom([1, 1, 2, 5]);
  if (luck.next() < 0.2) {
    // The bag is filled first, with as many of each piece as will be joined.
    for (const cid of pieceCids) putInBag(who.uid, cid, count);
    return exchangePieces(who, count, rid);
  }
  const grade = luck.pickFrom(boxGrades);
  // A box takes a key, so both go into the bag before opening.
  for (const cid of [boxCid(grade), boxKeyCid(grade)]) putInBag(who.uid, cid, count);
  openBoxes(who, grade, count, rid);
});
