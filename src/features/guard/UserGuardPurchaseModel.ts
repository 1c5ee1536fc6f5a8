/*
 * Holds the state of a guard purchase: the offer loaded for one person, the level the user tapped
 * and the running payment. Level, voucher and renewal are derived from the offer and the tap, so
 * they change by themselves when either does. A successful payment closes the sheet with true;
 * otherwise the sheet stays open with a refreshed offer.
 */
import { makeAutoObservable, observableRef } from "mobx";
import { guardPrices } from "../../../wire/guards";
import type { Purchase } from "../../base/managers";
import { requestName } from "../../base/requests/requestName";
import { Toast } from "../../kit/dialogs/Toast";
import { guardPriceWith } from "../../kit/guard/GuardVoucher";
import { AsyncAction } from "../../kit/loading/AsyncAction";
import { Query } from "../../kit/loading/Query";
import { payWithFallback } from "../../kit/pay/payWithFallback";
import type { Entry } from "../../toolkit/PageStack";
import { type GuardOffer, loadGuardOffer } from "./guardApi";
import { R } from "./R";

/**
 * The order matters to `chosen`, which searches from the front and falls back to index 1. A user
 * who has levels 3 and 2 starts at 2, one who has none also at 2, and one who has 1 and 3 at 1.
 */
export const guardLevelChoices = [
  { level: 1, price: guardPrices.defend[0] },
  { level: 2, price: guardPrices.defend[1] },
  { level: 3, price: guardPrices.defend[2] },
] as const;
type Level = (typeof guardLevelChoices)[number];

export class UserGuardPurchaseModel {
  tapped: Level | undefined = undefined;
  readonly offer: Query<GuardOffer>;
  readonly buy: AsyncAction<[]>;

  constructor({ args: { uid }, life, close }: Entry<{ uid: number }, boolean>) {
    this.offer = new Query(life, (signal) => loadGuardOffer(uid, signal));
    this.buy = new AsyncAction(async () => {
      const { held } = this;
      if (!(await payWithFallback(this.#purchaseFor(uid), held !== undefined, life))) return this.offer.refresh(); // the bag may have changed
      Toast.show(R.string("guard_opened"));
      close(true);
    });
    // `tapped` is kept by reference, so that it stays identical to its entry in guardLevelChoices
    // and the view can compare with ===.
    makeAutoObservable(this, { tapped: observableRef, offer: false, buy: false }, { autoBind: true });
  }

  /** The tapped level. At first the highest that the user has, or else the middle one. */
  get chosen(): Level {
    const has = this.offer.value?.levels ?? [];
    return this.tapped ?? guardLevelChoices.find(({ level }) => has.includes(level)) ?? guardLevelChoices[1];
  }

  /**
   * The voucher for the chosen level, if the user has one. It follows the level, so another tap
   * may bring another voucher or none.
   */
  get held() {
    return this.offer.value?.held.get(this.chosen.level);
  }

  get isRenewal() {
    return this.offer.value?.levels.includes(this.chosen.level) ?? false;
  }

  choose(level: Level) {
    this.tapped = level;
  }

  /**
   * `money` is the full price and `due` what guardPriceWith leaves of it. Without a voucher its id
   * and discount go out as 0.
   */
  #purchaseFor(to: number): Purchase {
    const { held } = this;
    const { level, price } = this.chosen;
    const params = { defend: level, to, cid: held?.id ?? 0, duction_money: held?.off ?? 0 };
    return { type: "defend", money: price, due: guardPriceWith(held, price), params, about: requestName`defend ${to} ${level}` };
  }
}
