import { makeAutoObservable, reaction } from "mobx";
import { titlePrice } from "../../../../wire/vip";
import { getManager, type Purchase } from "../../../base/managers";
import { requestName } from "../../../base/requests/requestName";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import type { Query } from "../../../kit/loading/Query";
import { payWithFallback } from "../../../kit/pay/payWithFallback";
import type { SafePromise } from "../../../toolkit/SafePromise";
import { R } from "../R";
import type { Mall, TitleOffer } from "../vipApi";
import { isSoldByAppStore } from "./isSoldByAppStore";

/** Renewing a title, or buying one that the user does not have. */
export type TitlePurchaseMode = "renew" | "first";

export class TitlesModel {
  wanted: TitlePurchaseMode = "renew";
  /** The ids of the tapped offers; 0 means none yet, so the first one is chosen. */
  readonly tapped = { renew: 0, first: 0 };
  readonly buy: AsyncAction<[]>;
  readonly #mall: Query<Mall>;
  /**
   * The mode in which an unfinished purchase began, by title level. After a lost response the title may be offered as a
   * renewal.
   */
  readonly #tried = new Map<number, TitlePurchaseMode>();
  /** The level of the title that the user has last tried to buy. */
  #level = 0;

  constructor(mall: Query<Mall>, life: AbortSignal) {
    this.#mall = mall;
    this.buy = new AsyncAction(async () => {
      const { offer, mode } = this;
      if (!offer) return;
      this.choose(offer.id); // keeps this offer selected, as after a reload a dearer one may be first
      const wanted = this.#tried.get(offer.level) ?? mode;
      this.#tried.set(offer.level, wanted);
      this.#level = offer.level;
      if (!(await pay(offer, life))) return mall.refresh();
      this.#tried.delete(offer.level);
      Toast.show(R.string(wanted === "renew" ? "title_renew_payed_toast" : "title_new_payed_toast", offer.name));
      this.beginAnew();
      await mall.refresh();
    });
    makeAutoObservable(this, { buy: false }, { autoBind: true });
    reaction(() => mall.value, this.#follow, { signal: life });
  }

  get modes(): TitlePurchaseMode[] {
    return (["renew", "first"] as const).filter((mode) => this.#listOf(mode).length > 0);
  }
  get mode(): TitlePurchaseMode {
    return this.modes.includes(this.wanted) ? this.wanted : (this.modes[0] ?? "first");
  }
  get offers(): TitleOffer[] {
    return this.#listOf(this.mode).filter(({ level }) => level < 2 || !isSoldByAppStore());
  }
  get offer(): TitleOffer | undefined {
    const tapped = this.tapped[this.mode];
    return tapped ? this.offers.find(({ id }) => id === tapped) : this.offers[0];
  }
  get sale() {
    return this.#mall.value?.sale;
  }

  turn(mode: TitlePurchaseMode) {
    this.wanted = mode;
  }
  choose(id: number) {
    this.tapped[this.mode] = id;
  }
  beginAnew() {
    this.wanted = "renew";
    Object.assign(this.tapped, { renew: 0, first: 0 });
  }

  /** Selects the title among the renewals if it was bought although the response got lost. */
  #follow = () => {
    const renewal = this.#listOf("renew").find(({ level }) => level === this.#level);
    if (this.offer || !renewal) return;
    this.beginAnew();
    this.choose(renewal.id);
  };

  #listOf(mode: TitlePurchaseMode) {
    return (mode === "renew" ? this.#mall.value?.renewals : this.#mall.value?.first) ?? [];
  }
}

/** Pays with cards for the title if there are enough, else with a coupon and the balance, or in another way. */
function pay(offer: TitleOffer, life: AbortSignal): SafePromise<boolean> {
  const { id, level, months, price, cid, countType, count, off, isHeld } = offer;
  const params = { level, num: months, tid: id, cid, ctype: countType ?? "", duction_money: off };
  const paysAlone = cid > 0 && countType === "title" && count >= months;
  const due = paysAlone ? 0 : titlePrice(price, off, isHeld) * 100;
  const purchase: Purchase = { type: "title", money: price, due, params, about: requestName`title ${level}` };
  if (isSoldByAppStore()) return getManager("pay").pay({ ...purchase, way: "iap", productId: `com.qo.vrk.vip.${level}` }, life);
  if (paysAlone) return getManager("pay").pay({ ...purchase, way: "available" }, life);
  return payWithFallback(purchase, cid > 0 && countType === "coupon" && count > 0, life);
}
