import { makeAutoObservable, observableRef, runInAction } from "mobx";
import { isCalledOff } from "../../../../wire/orderSteps";
import type { RequestFields, Serial } from "../../../../wire/requestSchema";
import { clock } from "../../../base/clock";
import { eventCenter } from "../../../base/events";
import { getManager } from "../../../base/managers";
import { platform } from "../../../base/phone/platform";
import { isRefusal } from "../../../base/requests/XhrError";
import { DataRepository } from "../../../base/session/DataRepository";
import { computedByTime } from "../../../base/words/computedByTime";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Query } from "../../../kit/loading/Query";
import type { Order } from "../../../kit/orders/Order";
import { loadOrder } from "../../../kit/orders/ordersApi";
import { payWithFallback } from "../../../kit/pay/payWithFallback";
import { getLastOrderTime } from "../../../kit/pickers/getLastOrderTime";
import { abortIfLeft } from "../../../toolkit/abortIfLeft";
import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { sleep } from "../../../toolkit/timers";
import { orderPurchase } from "../pay/orderPurchase";
import { R } from "../R";
import type { OrderFormArgs } from "../register";
import { findCreatedOrder } from "./findCreatedOrder";
import { loadOrderOffer, type MeetingPlace, type NewOrder, type OrderOffer, sendOrder } from "./formApi";
import { fittingGifts, initialSkillChoice, type SkillChoice } from "./initialSkillChoice";
import { unpaidOrderStore } from "./unpaidOrderStore";

/** The form of an order, from its first field until it is paid. */
export class OrderFormModel {
  choice: SkillChoice | undefined = undefined;
  num = 1;
  text = "";
  /** The start that the user has chosen, in seconds. 0, or in the past: as soon as possible. */
  wished = 0;
  place: MeetingPlace | undefined = undefined;
  /** The id of the chosen gift. 0: the cheapest that is allowed. */
  tapped = 0;
  readonly isGiven: boolean;
  readonly offer: Query<OrderOffer>;
  /** Runs once at a time, from the tap until the order is paid or given up. */
  readonly submit = new AsyncAction(() => this.#submit());
  readonly #entry: Entry<OrderFormArgs>;
  /** The order that was sent but is not paid yet. The next one sent replaces it. */
  #unpaid: Serial;
  /** The last form that was sent. Its response may have been lost. */
  #sent: RequestFields["order/create"] | undefined;
  /** Whether the unpaid order was sent by an earlier form, perhaps before a reload. */
  #isLeft: boolean;

  constructor(entry: Entry<OrderFormArgs>) {
    const { orderId = "", type, uid } = entry.args;
    this.#entry = entry;
    this.isGiven = type === 1;
    this.#unpaid = orderId || unpaidOrderStore.find(this.#to);
    this.#isLeft = !orderId;
    makeAutoObservable(
      this,
      { choice: observableRef, place: observableRef, isGiven: false, offer: false, submit: false },
      { autoBind: true },
    );
    this.offer = new Query(entry.life, async (signal) => {
      const offer = await loadOrderOffer(uid, this.#unpaid, signal);
      runInAction(() => this.#begin(offer));
      DataRepository.sync("money");
      return offer;
    });
  }

  /** Fills in the form. What the user has already chosen stays, if it is still offered. */
  #begin(offer: OrderOffer) {
    const { pid, cid, orderId = "" } = this.#entry.args;
    const chosen = this.choice && initialSkillChoice(offer, 0, this.choice.way.cid);
    const isFirst = !this.choice;
    this.choice = chosen ?? initialSkillChoice(offer, pid, cid);
    if (!isFirst || !orderId || !offer.earlier) return;
    const { num, text, begin, place } = offer.earlier;
    Object.assign(this, { num, text, place, wished: begin });
  }

  /** The start to display, in unix seconds. Updated only every ten seconds, so requests use `beginAt`. */
  get begin() {
    return computedByTime(this.beginAt);
  }

  /** The start in seconds, as it is sent. */
  beginAt(now = clock.unix) {
    return this.wished > now ? this.wished : getLastOrderTime(now * 1000);
  }

  get isPaidInGifts() {
    return platform === "ios" || (this.offer.value?.version ?? 0) > 0;
  }

  get gifts() {
    return this.choice ? fittingGifts(this.offer.value?.gifts ?? [], this.choice.way) : [];
  }

  get gift() {
    return this.gifts.find(({ id }) => id === this.tapped) ?? this.gifts[0];
  }

  /** In whole cents. */
  get total() {
    if (this.isPaidInGifts) return (this.gift?.price ?? 0) * this.num * 100;
    const { price, free } = this.choice?.way ?? { price: 0, free: 0 };
    return price * this.num - free;
  }

  /** Chooses a skill. With another skill the form creates a new order, and no longer replaces the unpaid one. */
  choose(choice: SkillChoice) {
    if (choice.skill.cid !== this.choice?.skill.cid) this.#unpaid = "";
    this.choice = choice;
    this.tapped = 0;
  }

  chooseGift(id: number) {
    this.tapped = id;
  }

  set(facts: Partial<Pick<OrderFormModel, "num" | "text" | "wished" | "place">>) {
    Object.assign(this, facts);
  }

  async openBalance() {
    await getManager("settings").openBalanceScreen();
    if (!this.#entry.life.aborted) await this.offer.refresh();
  }

  get #form(): RequestFields["order/create"] {
    const { way } = this.choice ?? {};
    const { place } = this;
    return {
      uid: this.#entry.args.uid,
      orderId: this.#unpaid,
      category: way?.cid ?? 0,
      num: this.num,
      unit: way?.unit ?? "",
      time: this.beginAt(),
      desc: this.text,
      giftId: this.gift?.id ?? 0,
      addressId: place?.id ?? "",
      addrName: place?.name ?? "",
      address: place?.address ?? "",
      addrLocation: place?.location ?? "",
      subsidy: this.offer.value?.subsidy ?? 0,
      order_account: 1,
    };
  }

  get #to() {
    return `${this.isGiven ? "present" : "order"} ${this.#entry.args.uid}`;
  }

  async #submit() {
    if (this.isPaidInGifts && !this.gift) return Toast.show(R.string("please_select_gift"));
    await abortIfLeft(this.#learnTime());
    this.set({ wished: this.beginAt() }); // fixes the start, because a retry must send the same form
    if (!this.#unpaid && !this.isGiven) this.#unpaid = await findCreatedOrder(this.#sent ?? this.#form, this.#entry.life);
    const last = this.#unpaid && (await abortIfLeft(loadOrder(this.#unpaid, "pay")));
    if (last && (await this.#isSettled(last))) return this.#finish();
    if (this.isGiven && !(await ConfirmDialog.show({ text: R.string("order_will_finished_are_you_sure") }))) return;
    const order = await abortIfLeft(this.#send().catch(this.#explain));
    const look = () => loadOrder(order.id, "pay").then(this.#isSettled, () => false);
    if ((await this.#pay(order)) || (await look())) this.#finish();
    else if (!this.#entry.life.aborted) await this.offer.refresh(); // the user may have bought coins meanwhile
  }

  /** Waits for the service's time when the phone's clock has jumped, or else the order would get a wrong day. */
  async #learnTime() {
    for (let tries = 0; tries < 30 && clock.now - clock.nowAtLeast > 60_000; tries++) await sleep(200, this.#entry.life);
  }

  /** Sends the order and stores its id, so that a user who leaves can pay it later. */
  async #send(): Promise<NewOrder> {
    this.#sent = this.#form;
    const order = await sendOrder(this.isGiven, this.offer.value?.version ?? 0, this.#sent);
    this.#unpaid = order.id;
    this.#isLeft = false;
    unpaidOrderStore.keep(this.#to, order.id);
    return order;
  }

  /** Loads the offer again after a refusal, so that the user sees a changed price before he taps again. */
  #explain = async (error: unknown): Promise<never> => {
    const [{ way } = {}, total] = [this.choice, this.total];
    if (isRefusal(error)) await this.offer.refresh();
    if (way?.cid === this.choice?.way.cid && total !== this.total) throw new Error(R.string("order_price_changed"));
    throw error;
  };

  /**
   * Whether the order is paid already, although the response was lost.
   * If it comes from an earlier form, the user may want a second one, and is asked.
   */
  #isSettled = async ({ state, isPaid }: Order): Promise<boolean> => {
    if (isPaid && !isCalledOff(state) && !(this.#isLeft && (await this.#wantsAnother()))) return true;
    if (isPaid || isCalledOff(state)) this.#unpaid = "";
    return false;
  };

  #wantsAnother() {
    const buttons = { negative: R.string("order_enough"), positive: R.string("order_another") };
    return ConfirmDialog.show({ text: R.string("order_paid_before"), ...buttons, life: this.#entry.life });
  }

  async #pay(order: NewOrder): Promise<boolean> {
    const { icon = "", name = "", balance = 0 } = this.offer.value ?? {};
    if (!this.isPaidInGifts) return (await stack.push("/payOrder", { id: order.id, icon, name, isGiven: this.isGiven })) ?? false;
    if (order.isPaid || order.money === 0) return true;
    if (order.money < 0) throw new Error(R.string("operation_failed"));
    return payWithFallback(orderPurchase(order, this.isGiven), balance >= order.money, this.#entry.life);
  }

  /**
   * Closes the form, even if another page covers it. A user who has left the form is told that the order is paid,
   * and is asked before he orders the same again.
   */
  #finish() {
    const { args, life, close } = this.#entry;
    if (!life.aborted) unpaidOrderStore.forget(this.#to);
    const { name: title = "" } = this.offer.value ?? {};
    if (this.isGiven) {
      Toast.show(R.string("has_pay_order_complete"));
      eventCenter.emit("Order.Give.Success");
    } else if (life.aborted) {
      Toast.show(R.string("order_paid"));
    } else {
      getManager("chat").openUserChatScreen({ type: "private", targetId: args.uid, title });
    }
    close();
  }
}
