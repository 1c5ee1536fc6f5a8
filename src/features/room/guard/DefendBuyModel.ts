/*
 * Holds the choice of a guard type and buys it for the host in `args`. The vouchers load into
 * `#bag` by type, and the price, the held voucher and the purchase are derived from `type` and
 * that bag. `buy` waits for the bag, pays, and then closes the page with true, or reloads the bag
 * if the payment failed.
 */
import { makeAutoObservable, when } from "mobx";
import { guardPrices } from "../../../../wire/guards";
import type { Purchase } from "../../../base/managers";
import { requestName } from "../../../base/requests/requestName";
import { Toast } from "../../../kit/dialogs/Toast";
import { type GuardVoucher, guardPriceWith, readGuardVouchers } from "../../../kit/guard/GuardVoucher";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Query } from "../../../kit/loading/Query";
import { payWithFallback } from "../../../kit/pay/payWithFallback";
import { abortIfLeft } from "../../../toolkit/abortIfLeft";
import type { Entry } from "../../../toolkit/PageStack";
import { loadGuardVouchers } from "./guardApi";
import { R } from "./R";
import type { GuardPurchaseArgs } from "./register";

export const guardTypes = [
  { type: 1, price: guardPrices["radio-defend"][0] },
  { type: 2, price: guardPrices["radio-defend"][1] },
  { type: 3, price: guardPrices["radio-defend"][2] },
] as const;

export class DefendBuyModel {
  type: number;
  readonly host: GuardPurchaseArgs;
  readonly buy: AsyncAction<[]>;
  readonly #bag: Query<Map<number, GuardVoucher>>;

  constructor({ args, life, close }: Entry<GuardPurchaseArgs, boolean>) {
    this.host = args;
    this.type = args.type;
    const nothing = readGuardVouchers(undefined);
    // A failure must still give a value: `buy` waits until the bag is defined and would otherwise
    // never go on.
    this.#bag = new Query(life, (signal) => loadGuardVouchers(signal).catch(() => nothing)); // on failure the full price applies
    this.buy = new AsyncAction(async () => {
      await abortIfLeft(when(() => this.#bag.value !== undefined, { signal: life })); // a voucher may lower the price
      // reloads the vouchers after a failed payment, as they may have changed
      if (!(await payWithFallback(this.#purchase, this.held?.isForBalance === true, life))) return this.#bag.refresh();
      Toast.show(R.string("room_open_success"));
      close(true);
    });
    // MobX cannot reach members with a `#`, so `#purchase` is a plain getter, worked out anew at
    // each read.
    makeAutoObservable(this, { host: false, buy: false }, { autoBind: true });
  }

  get price() {
    // A type that is not in the list gets the price 0.
    return guardTypes.find(({ type }) => type === this.type)?.price ?? 0;
  }

  get held() {
    return this.heldFor(this.type);
  }

  get isRenewal() {
    return this.host.has.includes(this.type);
  }

  /**
   * Undefined means either that the bag is still loading or that it has no voucher for this type.
   */
  heldFor(type: number) {
    return this.#bag.value?.get(type);
  }

  choose(type: number) {
    this.type = type;
  }

  /**
   * Read only after the wait for the bag, so a type chosen during that wait is the one that is
   * bought.
   */
  get #purchase(): Purchase {
    const { price, type, held } = this;
    const { room, to } = this.host;
    const params = { price, rid: room.rid, uids: `${to}`, positions: "0", defend: type };
    // Without a voucher both fields are sent as "0".
    const off = { cid: `${held?.id ?? 0}`, duction_money: `${held?.off ?? 0}` };
    const about = requestName`guard ${room.rid} ${to} ${type}`;
    // Compares with false on purpose: without a voucher `isForBalance` is undefined, and then the
    // balance may be used and the text stays empty.
    const notFromBalance = held?.isForBalance === false ? R.string("room_coupn_use_notice") : "";
    const due = guardPriceWith(held, price);
    // `money` stays the full price, while `due` is what remains after the voucher.
    return { type: "package", money: price, due, params: { ...params, ...off }, about, notFromBalance };
  }
}
