import { now } from "./clock";
import { Refusal } from "./Refusal";

/** Allows each user at most `times` actions within the last `ms`, and refuses more. */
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
    if (first !== undefined && moments.size > 10_000) moments.delete(first); // many accounts must not fill the memory
  }
  /** Checks and counts together, for actions that count even if they fail. */
  function take(who: string | number) {
    check(who);
    count(who);
  }
  /** Takes back the last action of this user. */
  const uncount = (who: string | number) => void moments.get(who)?.pop();
  return { isOver, check, count, take, uncount };
}
