import { makeAutoObservable } from "mobx";
import { mostBoxes } from "../../../wire/gifts";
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
import { dueFor, giftPurchase, stockFor, wayOf } from "./giftPurchase";
import { R } from "./R";
import { Receivers } from "./Receivers";

const counts = [1, 2, 3, 5, 6, 9, 10, 99, 999];

/** What is chosen on the gifts' page, until it is given. */
export class GivingModel {
  /** The gift that was tapped. 0: none yet, and the first one is meant. */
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
      if (!(await this.#pay())) return place.offer.refresh(); // the bag may have changed
      Toast.show(R.string("reward_suc"));
      place.close(true);
    });
    makeAutoObservable(this, { receivers: false, send: false }, { autoBind: true });
  }

  get gift(): Gift | undefined {
    const gifts = this.#place.offer.value?.gifts;
    return this.tapped ? gifts?.find(({ id }) => id === this.tapped) : gifts?.[0];
  }

  /** All that is given, to all who are chosen. */
  get total() {
    return this.count * (this.#place.scene === "room" ? this.receivers.uids.length : 1);
  }

  /** What in the bag pays for it, or a part. */
  get stock() {
    return this.gift && stockFor(this.gift, this.total);
  }

  /** In whole cents. */
  get due() {
    return this.gift ? dueFor(this.gift, this.total, this.stock) : 0;
  }

  /** Why nothing can be given now. It may begin while the sheet is open. */
  get refusal() {
    const { room } = this.#place;
    return room && giftRefusal(room);
  }

  /** The picture of the best that may come out of the chosen box. */
  get prize() {
    return this.#prizeOf(this.gift);
  }

  isBox(gift: Gift) {
    return this.#prizeOf(gift) !== undefined;
  }

  choose(id: number) {
    this.tapped = id;
    if (this.prize !== undefined) this.count = Math.min(this.count, mostBoxes);
  }

  async chooseCount() {
    const most = this.prize === undefined ? Number.POSITIVE_INFINITY : mostBoxes;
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

  /** What is chosen now is what is paid, however long the user thinks about how to pay. */
  async #pay(): Promise<boolean> {
    const { gift, count, receivers, total, stock, due } = this;
    const { life, offer } = this.#place;
    if (!gift || gift.price <= 0) return false;
    if (this.refusal) throw new Error(this.refusal);
    if (!total) throw new Error(R.string("please_selecet_a_target_at_least"));
    const notFromBalance = stock?.onlyNew && !stock.isOpen ? R.string("please_recharge_first") : "";
    const purchase = { ...giftPurchase({ ...this.#place, gift, count, total, stock, receivers }), due, notFromBalance };
    const balance = offer.value?.balance ?? 0;
    const way = wayOf(stock, purchase.money, balance, platform);
    if (way !== "coupon" || !stock) return payWithFallback(purchase, way === "balance", life);
    const chosen = await CouponPayPanel.show({ ...stock, money: purchase.money, balance });
    return chosen !== undefined && !life.aborted && getManager("pay").pay({ ...purchase, way: chosen }, life);
  }
}
