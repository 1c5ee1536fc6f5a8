/*
 * Holds the state of buying coins: which list of packs applies, which pack is chosen, and the
 * purchase itself. A query decides between the phone's store and payment apps and runs again
 * whenever the app becomes active. `isByStore` picks the list, `chosen` looks up `at` in it, and
 * `submit` hands the result to the "pay" manager.
 */
import { makeAutoObservable, reaction } from "mobx";
import { getManager } from "../../../base/managers";
import { platform } from "../../../base/phone/platform";
import { Util } from "../../../base/phone/Util";
import { formerRequestName, requestName } from "../../../base/requests/requestName";
import { loadStoreBalance } from "../../../base/session/DataRepository";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Query } from "../../../kit/loading/Query";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import { appStoreCoinPacks, type CoinPack, webCoinPacks } from "./coinPacks";

/** Buys coins, for yuan or through the phone's store. */
export class RechargeModel {
  /** The index of the chosen amount. */
  at = 0;
  readonly #byStore: Query<boolean>;
  readonly submit: AsyncAction<[]>;

  constructor({ life, close }: Pick<Entry<object, boolean>, "life" | "close">) {
    const start = Util.isVerify && platform === "ios";
    // An answer without `use` keeps the last known value, and `start` applies only while there is
    // none. A `use` of false counts as an answer, because `??` skips only null and undefined.
    this.#byStore = new Query(life, async () => (await loadStoreBalance())?.use ?? this.#byStore?.value ?? start);
    reaction(
      () => Util.isAppActive,
      (isActive) => isActive && this.#byStore.reload(),
      { signal: life },
    );
    this.submit = new AsyncAction(async () => {
      if (getManager("settings").isJuvenilesModeActive()) return Toast.show(R.string("recharge_minor"));
      const { real, id } = this.chosen;
      const wish = { type: "recharge", money: real, params: { type: "recharge" } } as const;
      // The second name is built from JSON text, so it changes with the fields of `wish` and their
      // order.
      const about = [requestName`recharge ${real}`, formerRequestName(JSON.stringify({ ...wish, outside: true }))];
      const purchase = { ...wish, about };
      // Web packs have no `id`, but `store` is used only if `isByStore`, and then `chosen` comes
      // from the store's packs.
      const store = { way: "iap", productId: `com.qo.vrk.iap.${id}` };
      if (await getManager("pay").pay(this.isByStore ? { ...purchase, ...store } : { ...purchase, outside: true }, life))
        close(true);
    });
    // `autoBind` lets the screen pass `choose` around without its model.
    makeAutoObservable(this, { submit: false }, { autoBind: true });
  }

  get isReady() {
    return this.#byStore.answer.is === "ready";
  }

  get isByStore() {
    return this.#byStore.value ?? false;
  }

  get amounts(): CoinPack[] {
    return this.isByStore ? appStoreCoinPacks : webCoinPacks;
  }

  /**
   * `at` survives a change of list, so it may point past the end of the new one; the first pack
   * then applies.
   */
  get chosen(): CoinPack {
    return this.amounts[this.at] ?? (this.amounts[0] as CoinPack);
  }

  /**
   * Compares by identity: an object that is not in the current list gives -1, and `chosen` falls
   * back to the first pack.
   */
  choose(amount: CoinPack) {
    this.at = this.amounts.indexOf(amount);
  }
}
