import { createAtom } from "mobx";

let timer: ReturnType<typeof setInterval>;

/** "3分钟前" ages while somebody looks at it. */
export const minutes = createAtom(
  "minutes",
  () => {
    timer = setInterval(() => minutes.reportChanged(), 10_000);
  },
  () => clearInterval(timer),
);
