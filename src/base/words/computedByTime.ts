import { compareStructural, computed, createAtom } from "mobx";
import { runEvery } from "../../toolkit/timers";
import { clock } from "../clock";

let seen = new AbortController();
const ticks = createAtom(
  "ticks",
  () => {
    seen = new AbortController();
    runEvery(10_000, seen.signal, () => ticks.reportChanged());
  },
  () => seen.abort(),
);

/** What is said by the clock, like "3分钟前" or "明天": an observer that draws it is drawn anew once it says something else. `now` is the service's, in seconds. */
export const computedByTime = <Said>(say: (now: number) => Said): Said => {
  const said = () => {
    ticks.reportObserved();
    return say(clock.unix);
  };
  return computed(said, { equals: compareStructural }).get();
};
