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

/** Computes a text such as "3分钟前", and re-renders its observers when it changes. `now`: in seconds. */
export const computedByTime = <Said>(say: (now: number) => Said): Said => {
  const said = () => {
    ticks.reportObserved();
    return say(clock.unix);
  };
  return computed(said, { equals: compareStructural }).get();
};
