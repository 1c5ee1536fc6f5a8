import { now } from "./clock";
import { Refusal } from "./Refusal";

/** So many times within `ms`, each on his own; who goes on is refused until the oldest is that long ago. */
export function rateLimit(times: number, ms: number, refusal = "") {
  const moments = new Map<string | number, number[]>();
  const lately = (who: string | number) => (moments.get(who) ?? []).filter((moment) => now() - moment < ms);
  const isOver = (who: string | number) => lately(who).length >= times;
  function check(who: string | number) {
    if (isOver(who)) throw new Refusal(refusal);
  }
  function count(who: string | number) {
    const counted = [...lately(who), now()];
    moments.delete(who);
    moments.set(who, counted);
    const [first] = moments.keys();
    if (first !== undefined && moments.size > 10_000) moments.delete(first); // an attacker with many accounts fills no memory
  }
  /** For what counts whether it comes to something or not. */
  function take(who: string | number) {
    check(who);
    count(who);
  }
  return { isOver, check, count, take };
}
