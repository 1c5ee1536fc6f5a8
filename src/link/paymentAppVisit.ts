import { observable, reaction, runInAction } from "mobx";
import { paymentGraceMs } from "../../wire/room";
import { clock } from "../base/clock";
import { Util } from "../base/phone/Util";
import type { Stopwatch } from "../device/Clock";

/** Payments that another app is to bring. */
let underWay = 0;
/** Since the user last left for a payment, and when he came back, by the page's own time. */
const way = observable<{ from: Stopwatch | undefined; to: number }>({ from: undefined, to: 0 }, undefined, { deep: false });

reaction(
  () => Util.isAppActive,
  (isActive) =>
    runInAction(() => {
      if (isActive) way.to = performance.now();
      else Object.assign(way, { from: underWay ? clock.start() : undefined, to: 0 });
    }),
);

/** Whoever pays with another app is away for as long as that takes, and phones cut our lines meanwhile. */
export const paymentAppVisit = {
  async showWhile<Value>(payment: () => Promise<Value>): Promise<Value> {
    underWay++;
    try {
      return await payment();
    } finally {
      underWay--;
    }
  },

  get isNow() {
    return !!way.from && !way.to;
  },

  /** He is still there, or has come back so few milliseconds ago, and was not away for too long. */
  isBackFor(ms: number) {
    const since = way.to && performance.now() - way.to;
    return !!way.from && since < ms && way.from.atLeast() - since < paymentGraceMs;
  },
};
