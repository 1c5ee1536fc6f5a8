import { observable, reaction, runInAction } from "mobx";
import { paymentGraceMs } from "../../wire/room";
import { clock } from "../base/clock";
import { Util } from "../base/phone/Util";
import type { Stopwatch } from "../device/Clock";

/** How many payments with another app are running. */
let underWay = 0;
/** `from`: started when the user left to pay. `to`: when he came back, by the page's own time; 0 while he is away. */
const way = observable<{ from: Stopwatch | undefined; to: number }>({ from: undefined, to: 0 }, undefined, { deep: false });

reaction(
  () => Util.isAppActive,
  (isActive) =>
    runInAction(() => {
      if (isActive) way.to = performance.now();
      else Object.assign(way, { from: underWay ? clock.start() : undefined, to: 0 });
    }),
);

/** Whether the user is away to pay in another app. Phones cut our connections meanwhile. */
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

  /** Whether the user is still away to pay, or came back less than `ms` ago, and was not away too long. */
  isBackFor(ms: number) {
    const since = way.to && performance.now() - way.to;
    return !!way.from && since < ms && way.from.atLeast() - since < paymentGraceMs;
  },
};
