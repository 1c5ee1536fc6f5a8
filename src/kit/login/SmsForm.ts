import { makeAutoObservable, runInAction } from "mobx";
import { XhrError } from "../../base/requests/XhrError";
import { showError, Toast } from "../dialogs/Toast";
import { AsyncAction } from "../loading/AsyncAction";
import { R } from "./R";
import { SmsCode } from "./SmsCode";
import type { SmsCodePurpose } from "./smsApi";

interface Rules {
  use: SmsCodePurpose;
  /** The number that gets the codes, in place of the typed one. */
  to?: string;
  /** Lets the user request another code at any time, not only after a minute. */
  again?: "always";
  /** The pattern of a valid code, and the error text for others. */
  code?: [look: RegExp, wrong: string];
  /** Shown while a code is requested. */
  waiting?: string;
  /** Put before the reason if no code could be sent. */
  refusal?: string;
}

/** A form for a phone number and the code that was sent to it. */
export class SmsForm {
  mobile = "";
  code = "";
  isSent = false;
  readonly sms: SmsCode;
  readonly send: AsyncAction<[]>;
  readonly rules: Rules;

  constructor(rules: Rules, life: AbortSignal) {
    this.rules = rules;
    this.mobile = rules.to ?? "";
    this.sms = new SmsCode(rules.use, life);
    this.send = new AsyncAction(() => this.#send());
    makeAutoObservable(this, { sms: false, send: false, rules: false }, { autoBind: true });
  }

  get canSend() {
    const { again, to } = this.rules;
    if (to && this.mobile.length !== 11) return false;
    return again === "always" || !this.isSent || !this.sms.countdown.left;
  }

  /** Changes the number. A code for it can be requested before the countdown of the last code is over. */
  typeMobile(text: string) {
    this.mobile = text;
    this.isSent = false;
  }

  typeCode(text: string) {
    this.code = text;
  }

  /** Starts again for another number or code. */
  begin(mobile: string) {
    this.mobile = mobile;
    this.code = "";
    this.isSent = false;
  }

  /** The checked input. Throws an error that tells what is wrong. */
  read() {
    return { mobile: this.#readMobile(this.mobile), code: this.#readCode() };
  }

  /** Shows what is wrong with one field, while the user still fills in the form. */
  check(what: "mobile" | "code") {
    try {
      what === "mobile" ? this.#readMobile(this.mobile) : this.#readCode();
    } catch (error) {
      showError(error);
    }
  }

  /** Sends the input. After a failure the user can request another code, as the service may refuse the old one. */
  async submit<Value>(work: (answer: { mobile: string; code: string }) => Promise<Value>): Promise<Value> {
    const answer = this.read();
    try {
      return await work(answer);
    } catch (error) {
      runInAction(() => (this.isSent = false));
      throw error;
    }
  }

  #readMobile(text: string) {
    const mobile = text.trim();
    const look = this.rules.to ? /^.{11}$/ : /^\d{11}$/; // the service may hide some digits of a known number
    if (!look.test(mobile)) throw new Error(R.string("sms_wrong_phone"));
    return mobile;
  }

  #readCode() {
    const code = this.code.trim();
    const [look, wrong] = this.rules.code ?? [/^.{4}$/, R.string("sms_wrong_code")];
    if (!look.test(code)) throw new Error(wrong);
    return code;
  }

  async #send() {
    const { code, rules } = this;
    const { to = this.mobile, waiting, refusal } = rules;
    await this.sms.send(this.#readMobile(to), waiting).catch((error) => {
      throw refusal && error instanceof XhrError ? new Error(refusal + error.message) : error;
    });
    runInAction(() => {
      this.isSent = true;
      if (this.code === code) this.code = ""; // clears the old code, but not a new one that was typed before this response
    });
    Toast.show(R.string("sms_sent"));
  }
}
