import { makeAutoObservable, runInAction } from "mobx";
import { XhrError } from "../../base/requests/XhrError";
import { showError, Toast } from "../dialogs/Toast";
import { AsyncAction } from "../loading/AsyncAction";
import { R } from "./R";
import { SmsCode } from "./SmsCode";
import type { SmsCodePurpose } from "./smsApi";

interface Rules {
  use: SmsCodePurpose;
  /** Codes go to this number, whatever is typed. */
  to?: string;
  /** Another code may be asked for at any time, not only after a minute. */
  again?: "always";
  /** What a code looks like, and the text for one that does not. */
  code?: [look: RegExp, wrong: string];
  /** What is said while a code is asked for. */
  waiting?: string;
  /** Stands before the reason why no code came. */
  refusal?: string;
}

/** A number, and the code that its phone got. */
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

  /** Another number gets a code of its own. */
  typeMobile(text: string) {
    this.mobile = text;
    this.isSent = false;
  }

  typeCode(text: string) {
    this.code = text;
  }

  /** For the next number, or the next code. */
  begin(mobile: string) {
    this.mobile = mobile;
    this.code = "";
    this.isSent = false;
  }

  /** What a request wants. An error tells what is wrong with it. */
  read() {
    return { mobile: this.#readMobile(this.mobile), code: this.#readCode() };
  }

  /** Says what is wrong with one of them, while it is still being typed. */
  check(what: "mobile" | "code") {
    try {
      what === "mobile" ? this.#readMobile(this.mobile) : this.#readCode();
    } catch (error) {
      showError(error);
    }
  }

  /** After a refusal the service may want another code. */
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
    const look = this.rules.to ? /^.{11}$/ : /^\d{11}$/; // the service may hide a part of the number that it knows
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
      if (this.code === code) this.code = ""; // the new one may have come before this answer
    });
    Toast.show(R.string("sms_sent"));
  }
}
