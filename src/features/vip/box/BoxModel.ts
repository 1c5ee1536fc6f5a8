/*
 * Keeps the box counts, the prize and a countdown current while the panel lives, and turns a tap
 * into a direct opening or a purchase of keys. A load fills the detail and starts the countdown,
 * and at 0 the detail is loaded again. An opening is checked against the counts loaded last, and a
 * reload follows whatever its outcome.
 */
import { makeAutoObservable, reaction } from "mobx";
import type { BoxGrade } from "../../../../wire/gifts";
import { boxKeyCid } from "../../../kit/bag/BagItem";
import { openBoxes } from "../../../kit/bag/bagApi";
import { boxKeyName, missingKeysPurchase, noBoxesText } from "../../../kit/bag/missingKeysPurchase";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Query } from "../../../kit/loading/Query";
import { Countdown } from "../../../kit/login/Countdown";
import { amountDue } from "../../../kit/pay/amountDue";
import { payWithFallback } from "../../../kit/pay/payWithFallback";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import type { BoxArgs } from "../register";
import { type BoxDetail, loadBox } from "./boxApi";

/** Prices of a key, in whole cents. */
const prices = { copper: 600, silver: 2100, gold: 6600 };

/**
 * Seconds until the next attempt after a refresh that brought no new countdown.
 */
const retry = 10;

/** Opens boxes of one kind, and offers to buy missing keys. The service pushes what was in them. */
export class BoxModel {
  /**
   * 0 means that the user has not chosen a count yet, so the highest one applies.
   */
  wanted = 0;
  readonly cid: number;
  readonly grade: BoxGrade;
  readonly detail: Query<BoxDetail>;
  /** Counts down until the best possible prize changes. */
  readonly countdown: Countdown;
  readonly open: AsyncAction<[count: number]>;
  /**
   * In whole cents, as passed in when the panel was opened. Reloads of the detail do not change
   * it.
   */
  readonly #balance: number;

  constructor({ args: { cid, grade, balance }, life, close }: Entry<BoxArgs>) {
    this.cid = cid;
    this.#balance = balance;
    this.grade = grade;
    this.countdown = new Countdown(life);
    this.detail = new Query(life, async (signal) => {
      const detail = await loadBox(cid, signal);
      // Runs in the loader, so a first load, a reload and a refresh all restart the countdown.
      // loadBox supplies a positive number of seconds.
      this.countdown.start(detail.seconds);
      return detail;
    });
    this.open = new AsyncAction(async (count) => {
      try {
        // The panel stays open if there are too few boxes, the user declines, or the payment
        // returns false.
        if (await this.#open(count, life)) close();
      } finally {
        this.detail.reload(); // the boxes may be open although the response got lost
      }
    });
    // Bound methods let the panel take setCount off the model and pass it on by itself.
    makeAutoObservable(this, { cid: false, grade: false, detail: false, countdown: false, open: false }, { autoBind: true });
    reaction(() => this.countdown.left, this.#renew, { signal: life });
  }

  get most() {
    return this.detail.value?.most ?? 0;
  }
  /**
   * Stays within 1 and `most`: with 5 at most, a wanted 8 gives 5 and an unset 0 gives 5. With 0
   * at most it is still 1.
   */
  get count() {
    return Math.max(1, Math.min(this.wanted || this.most, this.most));
  }
  setCount(count: number) {
    this.wanted = count;
  }

  #renew = async (left: number) => {
    if (left) return;
    await this.detail.refresh();
    // Without a restart the value would stay 0, and the reaction, which runs only on a change,
    // would not try again.
    if (!this.countdown.left) this.countdown.start(retry); // still 0, because the refresh failed
  };

  /** Returns whether boxes were opened. */
  async #open(count: number, life: AbortSignal): Promise<boolean> {
    const { detail, grade } = this;
    if (!detail.value) return false;
    // Needed although the count is limited, since a single box can be asked for even when there is
    // none.
    if (detail.value.boxes < count) {
      Toast.show(noBoxesText());
      return false;
    }
    // For 5 boxes and 2 keys, 3 keys are missing. With enough keys this is 0 or less, and the
    // boxes are opened directly.
    const missing = count - detail.value.keys;
    if (missing > 0) return this.#buyKeys(missing, count, detail.value, life);
    await openBoxes(grade, count);
    return true;
  }

  /** Buys the missing keys, with which the service opens the boxes. */
  async #buyKeys(missing: number, count: number, { coupons }: BoxDetail, life: AbortSignal): Promise<boolean> {
    const coupon = coupons.get(boxKeyCid(this));
    const purchase = missingKeysPurchase({ of: this, count, keys: missing, price: prices[this.grade], coupon });
    // In whole cents, like the balance it is compared with; only the text divides it by 100.
    const due = amountDue(purchase);
    const text = `${R.string("need_buy_some_key", missing, boxKeyName(this))} ${R.string("key_sum", due / 100)}`;
    if (!(await ConfirmDialog.show({ title: R.string("alert"), text }))) return false;
    return payWithFallback(purchase, this.#balance >= due, life);
  }
}
