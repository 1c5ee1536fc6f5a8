import { makeAutoObservable, runInAction } from "mobx";
import { eventCenter } from "../../../base/events";
import { getManager } from "../../../base/managers";
import { reportStatistics } from "../../../base/reports/reports";
import { isOutcomeUnknown, isRefusal } from "../../../base/requests/XhrError";
import { Session } from "../../../base/session/Session";
import { DialogLoadingController } from "../../../kit/dialogs/DialogLoadingController";
import { showError, Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { finishLogin } from "../../../kit/login/finishLogin";
import { confirmPhoneBinding } from "../../../kit/login/phoneBindingApi";
import { SmsCode } from "../../../kit/login/SmsCode";
import type { SmsCodePurpose } from "../../../kit/login/smsApi";
import type { Entry } from "../../../toolkit/PageStack";
import { loginByCode } from "../loginApi";
import { R } from "../R";
import { sentCodeStore } from "./sentCodeStore";

declare module "../../../base/events" {
  interface EventMap {
    /** The account that is logged in now has a name and a picture. */
    "Profile.Complete": undefined;
  }
}

interface Args {
  mobile: string;
  type: SmsCodePurpose;
}

const length = 4;

/** Finds the code in a text message that was pasted as a whole. */
const toCode = (text: string) => /\b\d{4}\b/.exec(text)?.[0] ?? text.replace(/\D/g, "").slice(0, length);

export class PhoneLoginVerifyModel {
  code = "";
  tip = "";
  isWrong = false;
  readonly sms: SmsCode;
  readonly send = new AsyncAction(() => this.sendCode());
  readonly #loading = new DialogLoadingController();

  constructor(readonly entry: Entry<Args, "loginSuccess">) {
    this.sms = new SmsCode(entry.args.type, entry.life);
    makeAutoObservable(this, { entry: false, sms: false }, { autoBind: true });
    if (!this.#resume()) this.send.run();
    reportStatistics("verifycode.into");
  }

  /** Continues with a code that was sent before the phone dropped the page. Returns false if there is none. */
  #resume() {
    const { pending } = sentCodeStore;
    const { mobile, type } = this.entry.args;
    sentCodeStore.takeOver();
    if (pending?.mobile !== mobile || pending.type !== type) return false;
    this.sms.resume(pending.token, pending.at);
    this.tip = this.#sentTip;
    return true;
  }

  get #sentTip() {
    return `${R.string("have_send_vertify_code_to")} ${this.entry.args.mobile}`;
  }

  async sendCode() {
    const { code } = this;
    const { mobile, type } = this.entry.args;
    await this.sms.send(mobile);
    sentCodeStore.keep({ mobile, type, token: this.sms.token });
    runInAction(() => {
      if (this.code === code) this.code = ""; // the new code may have been typed before the response came
      this.isWrong = false;
      this.tip = this.#sentTip;
    });
  }

  /** Whether a code was sent to this phone and can be typed in. */
  get isAsked() {
    return !!this.sms.token && !this.send.busy;
  }

  /** Sets the typed code. Digits after a complete code start a new one, so that a wrong code need not be deleted. */
  setText(text: string) {
    const isWhole = this.code.length === length && text.startsWith(this.code);
    const code = toCode(isWhole ? text.slice(length) : text);
    if (code === this.code) return;
    this.code = code;
    if (code.length < length || this.send.busy) return;
    if (this.isAsked) this.submit().catch(this.fail);
    else Toast.show(R.string("login_ask_again")); // the text message came, but the response with its token got lost
  }

  async submit() {
    const { entry, code, sms } = this;
    const { mobile, type } = entry.args;
    this.isWrong = false;
    this.tip = ""; // cleared, or else a screen reader would read the old text again after the dialog
    const account = await this.#loading.showWhile(R.string("login_loading"), () => {
      const answer = loginByCode({ mobile, type, code, token: sms.token }, entry.life);
      return type === "login" ? answer : confirmPhoneBinding(type, mobile, answer);
    });
    sentCodeStore.forget();
    reportStatistics("verfiycode.succ");
    if (type === "login") await this.logIn(account);
    else await this.bind(account);
    reportStatistics("login.succ");
  }

  async logIn(account: unknown) {
    if ((await finishLogin(account, R.string("login_no_token"))) === "new") return;
    eventCenter.emit("Profile.Complete");
    this.entry.close("loginSuccess");
  }

  /** Updates the account, and returns to the page where the binding began. */
  async bind(account: unknown) {
    await Session.setValues(account);
    if (Session.isNewcomer) return void getManager("login").openLoginProfile();
    Toast.show(R.string(this.entry.args.type === "bind" ? "bind_succ" : "bind_succ_go_bind_other_account"));
    this.entry.close("loginSuccess");
  }

  /** Shows why the login failed. A correct code may be refused, too, if another account has the number. */
  fail(error: unknown) {
    if (isRefusal(error)) {
      this.isWrong = true;
      this.tip = R.string("vertify_code_is_wrong");
    }
    // a request without a response may have used up the code, so another one can be requested at once
    if (isOutcomeUnknown(error)) this.sms.countdown.start(0);
    showError(error);
  }
}
