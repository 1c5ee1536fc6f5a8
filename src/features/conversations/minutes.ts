import { createAtom } from "mobx";
import { every } from "../../toolkit/timers";

let seen = new AbortController();

/** "3分钟前" ages while somebody looks at it. */
export const minutes = createAtom(
  "minutes",
  () => {
    seen = new AbortController();
    every(10_000, seen.signal, () => minutes.reportChanged());
  },
  () => seen.abort(),
);
