/*
 * Holds the phone number typed on the first login page and passes it on to the verification page.
 */
import { makeAutoObservable } from "mobx";
import { Toast } from "../../../kit/dialogs/Toast";
import type { SmsCodePurpose } from "../../../kit/login/smsApi";
import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { R } from "../R";
import { sentCodeStore } from "./sentCodeStore";

interface Args {
  title: string;
  type: SmsCodePurpose;
  /** Why the number is needed. */
  note?: string | undefined;
}

/** The eleven digits of a number from a keyboard, a contact or the clipboard, such as "+86 138-0013-8000". */
const toMobile = (text: string) =>
  text
    .replace(/\D/g, "")
    .replace(/^86(?=1\d{10})/, "")
    .slice(0, 11);

export class PhoneLoginModel {
  mobile = "";

  constructor(readonly entry: Entry<Args>) {
    // A code sent earlier for the same purpose brings its number back.
    const { pending } = sentCodeStore;
    if (pending?.type === entry.args.type) this.mobile = pending.mobile;
    // The screen passes setText and next as bare callbacks, so they must be bound.
    makeAutoObservable(this, { entry: false }, { autoBind: true });
  }

  /**
   * "+86 138-0013-8000" becomes 8613800138000, then 13800138000 without the country code.
   */
  setText(text: string) {
    this.mobile = toMobile(text);
  }

  async next() {
    if (this.mobile.length !== 11) return Toast.show(R.string("wrong_phone_num"));
    const { type } = this.entry.args;
    // Closes this page only after a success. A user who comes back without one can correct the
    // number.
    if (await stack.push("/loginVerify", { mobile: this.mobile, type })) this.entry.close();
  }
}
