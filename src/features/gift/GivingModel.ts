import { makeAutoObservable } from "mobx";
import { maxBoxesAtOnce } from "../../../wire/gifts";
import { getManager } from "../../base/managers";
import { platform } from "../../base/phone/platform";
import { RadioBottomSheet } from "../../kit/dialogs/RadioBottomSheet";
import { Toast } from "../../kit/dialogs/Toast";
import { AsyncAction } from "../../kit/loading/AsyncAction";
import { payWithFallback } from "../../kit/pay/payWithFallback";
import { giftRefusal } from "../room/session";
import { CouponPayPanel } from "./CouponPayPanel";
import type { GiftSheetContext } from "./GiftSheetModel";
import { getGiftUsers } from "./getGiftUsers";
import type { Gift } from "./giftApi";
import { giftAmountDue, giftPurchase, payingBagItemFor, paymentMethodFor } from "./giftPurchase";
import { R } from "./R";
import { Receivers } from "./Receivers";

const counts = [1, 2, 3, 5, 6, 9, 10, 99, 999];

/** The selection on the page of gifts, until it is given. */
export class GivingModel {
  /** The id of the tapped gift. 0: none yet, so the first one counts. */
  tapped = 0;
  count = 1;
  readonly receivers: Receivers;
  readonly send: AsyncAction<[]>;
  readonly #place: GiftSheetContext;

  constructor(place: GiftSheetContext) {
    this.#place = place;
    const { room, target } = place;
    this.receivers = new Receivers(() => (room ? getGiftUsers(room) : []), target);
    this.send = new AsyncAction(async () => {
      if (!(await this.#pay())) return place.offer.refresh(); // what is left in the bag may have changed
      Toast.show(R.string("reward_suc"));
      place.close(true);
    });
    makeAutoObservable(this, { receivers: false, send: false }, { autoBind: true });
  }

  get gift(): Gift | undefined {
    const gifts = this.#place.offer.value?.gifts;
    return this.tapped ? gifts?.find(({ id }) => id === this.tapped) : gifts?.[0];
  }

  /** The number of gifts for all chosen receivers together. */
  get total() {
    return this.count * (this.#place.scene === "room" ? this.receivers.uids.length : 1);
  }

  /** The item of the user's bag that pays for the gifts, or for a part of their price. */
  get stock() {
    return this.gift && payingBagItemFor(this.gift, this.total);
  }

  /** The sum left to pay, in whole cents. */
  get due() {
    return this.gift ? giftAmountDue(this.gift, this.total, this.stock) : 0;
  }

  /** Why no gift can be given now. May change while the sheet is open. */
  get refusal() {
    const { room } = this.#place;
    return room && giftRefusal(room);
  }

  /** The picture of the best prize in the chosen box. Undefined for other gifts. */
  get prize() {
    return this.#prizeOf(this.gift);
  }

  isBox(gift: Gift) {
    return this.#prizeOf(gift) !== undefined;
  }

  choose(id: number) {
    this.tapped = id;
    if (this.prize !== undefined) this.count = Math.min(this.count, maxBoxesAtOnce);
  }

  async chooseCount() {
    const most = this.prize === undefined ? Number.POSITIVE_INFINITY : maxBoxesAtOnce;
    const items = R.array("gift_num_array").map((label, index) => ({ label, count: counts[index] ?? 1 }));
    const offered = items.filter(({ count }) => count <= most);
    const chosen = await RadioBottomSheet.show(offered, { title: R.string("please_select_num") });
    if (chosen) this.setCount(chosen.count);
  }

  setCount(count: number) {
    this.count = count;
  }

  async recharge() {
    if (await getManager("settings").openRechargeScreen()) this.#place.offer.refresh();
  }

  #prizeOf(gift: Gift | undefined) {
    return gift && this.#place.offer.value?.boxes.get(gift.id);
  }

  /** Pays for the current selection. Changes while the user decides how to pay have no effect. */
  async #pay(): Promise<boolean> {
    const { gift, count, receivers, total, stock, due } = this;
    const { life, offer } = this.#place;
    if (!gift || gift.price <= 0) return false;
    if (this.refusal) throw new Error(this.refusal);
    if (!total) throw new Error(R.string("please_selecet_a_target_at_least"));
    const notFromBalance = stock?.onlyNew && !stock.isOpen ? R.string("please_recharge_first") : "";
    const purchase = { ...giftPurchase({ ...this.#place, gift, count, total, stock, receivers }), due, notFromBalance };
    const balance = offer.value?.balance ?? 0;
    const way = paymentMethodFor(stock, purchase.money, balance, platform);
    if (way !== "coupon" || !stock) return payWithFallback(purchase, way === "balance", life);
    const chosen = await CouponPayPanel.show({ ...stock, money: purchase.money, balance });
    return chosen !== undefined && !life.aborted && getManager("pay").pay({ ...purchase, way: chosen }, life);
  }
}
