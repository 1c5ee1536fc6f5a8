import { observable, reaction, runInAction } from "mobx";
import { payGrace } from "../../wire/room";
import { clock } from "../base/clock";
import { Util } from "../base/phone/Util";

/** Payments that another app is to bring. */
let underWay = 0;
/** His newest way there and back, in milliseconds. */
const way = observable({ from: 0, to: 0 });

reaction(
  () => Util.isAppActive,
  (isActive) =>
    runInAction(() => {
      if (isActive) way.to = clock.perhapsPassed;
      else Object.assign(way, { from: underWay ? clock.perhapsPassed : 0, to: 0 });
    }),
);

/** Whoever pays with another app is away for as long as that takes, and phones cut our lines meanwhile. */
export const awayToPay = {
  async during<Value>(payment: () => Promise<Value>): Promise<Value> {
    underWay++;
    try {
      return await payment();
    } finally {
      underWay--;
    }
  },

  get isNow() {
    return way.from > 0 && !way.to;
  },

  /** When he was last there, in milliseconds. 0: he was not, or for too long. */
  get lastAt() {
    const last = way.to || clock.perhapsPassed;
    return last - way.from < payGrace ? last : 0;
  },
};
