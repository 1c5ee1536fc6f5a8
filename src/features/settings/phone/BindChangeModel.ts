/*
 * Runs the change of a phone number in two steps with one form. The first step yields a proof,
 * which the second sends along with the new number. A failed step throws before the phase changes
 * or the page closes, so the user stays where he was.
 */
import { makeAutoObservable, runInAction } from "mobx";
import { reportStatistics } from "../../../base/reports/reports";
import { DialogLoadingController } from "../../../kit/dialogs/DialogLoadingController";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import type { PhoneBindingType } from "../../../kit/login/phoneBindingApi";
import { SmsForm } from "../../../kit/login/SmsForm";
import type { Entry } from "../../../toolkit/PageStack";
import { smsCodeRule } from "./PhoneNumberPage";
import { changeNumber, verifyPhoneNumber } from "./phoneApi";
import { R } from "./R";

/** Changes a phone number. Codes prove first the present number, then the new one. */
export class BindChangeModel {
  phase: "verify" | "change" = "verify";
  readonly form: SmsForm;
  /**
   * The phase is read at each run, so one button serves both steps.
   */
  readonly next = new AsyncAction(() => (this.phase === "verify" ? this.#prove() : this.#change()));
  /**
   * The result of the first step. Empty until then, and not observable, as nothing draws it.
   */
  #proof = "";

  constructor(readonly entry: Entry<{ mobile: string; type: PhoneBindingType }>) {
    const { mobile, type } = entry.args;
    this.form = new SmsForm({ use: "bind", code: smsCodeRule() }, entry.life);
    this.form.begin(mobile);
    // Private methods are not turned into actions by this call, hence `runInAction` in `#prove`.
    makeAutoObservable(this, { entry: false, form: false, next: false });
    if (type === "safe_bind") reportStatistics("reg.phone.bind");
  }

  async #prove() {
    this.#proof = await this.form.submit((answer) => during(() => verifyPhoneNumber(answer, this.entry.args.type)));
    Toast.show(R.string("bind_proven"));
    // Empties the form for the new number, before the label changes with the phase.
    this.form.begin("");
    runInAction(() => (this.phase = "change"));
  }

  async #change() {
    await this.form.submit((answer) => during(() => changeNumber(answer, this.entry.args.type, this.#proof)));
    Toast.show(R.string("bind_done"));
    this.entry.close();
  }
}

/**
 * Wraps the request alone, so the waiting dialog does not cover the work of the form around it.
 */
const during = <Value>(work: () => Promise<Value>) => new DialogLoadingController().showWhile(R.string("bind_waiting"), work);
