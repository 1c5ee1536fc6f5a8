import { makeAutoObservable } from "mobx";
import { getManager, type Purchase } from "../../../base/managers";
import { requestName } from "../../../base/requests/requestName";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import type { Query } from "../../../kit/loading/Query";
import { R } from "../R";
import type { Mall, ShopItem } from "../vipApi";

export const maxPurchaseCount = 999;

/** What the user is about to buy. */
export class ShopModel {
  /** The `cid` of the tapped thing; 0 means none yet, so the first one is chosen. */
  tapped = 0;
  count = 1;
  readonly buy: AsyncAction<[]>;
  readonly #mall: Query<Mall>;

  constructor(mall: Query<Mall>, life: AbortSignal) {
    this.#mall = mall;
    this.buy = new AsyncAction(async () => {
      const { good, count } = this;
      if (!good) return;
      this.choose(good.cid); // keeps this thing chosen, as a reload could put another one first
      if (await getManager("pay").pay(purchaseOf(good, count), life)) Toast.show(R.string("shop_payed_toast", good.name, count));
      await mall.refresh(); // also after a lost response, since it may be paid
    });
    makeAutoObservable(this, { buy: false }, { autoBind: true });
  }

  get goods() {
    return this.#mall.value?.goods ?? [];
  }
  get good(): ShopItem | undefined {
    return this.tapped ? this.goods.find(({ cid }) => cid === this.tapped) : this.goods[0];
  }
  get balance() {
    return this.#mall.value?.balance ?? 0;
  }

  choose(cid: number) {
    this.tapped = cid;
  }
  setCount(count: number) {
    this.count = Math.max(1, Math.min(count, maxPurchaseCount));
  }
}

/** Describes a purchase for the payment. `money`: the full price, from which the service takes off the coupon. */
function purchaseOf({ cid, price, coupon }: ShopItem, count: number): Purchase {
  const { id, off } = coupon?.isUsable ? coupon : { id: 0, off: 0 };
  return {
    type: "shop-buy",
    money: price * count,
    params: { num: count, cid, price, coupon_id: BigInt(id), duction_money: off },
    about: requestName`shop ${cid} x${count}`,
  };
}
