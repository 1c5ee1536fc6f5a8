/*
 * Sends the user to Alipay with his name and card number and finds out the result when he comes
 * back. `submit` confirms the input, fetches the page and opens it. Once the app has changed
 * between active and inactive, `identity` loads from Alipay's result and no longer from the
 * service's own record.
 */
import { makeAutoObservable, reaction } from "mobx";
import { Util } from "../../../base/phone/Util";
import { DataRepository } from "../../../base/session/DataRepository";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Query } from "../../../kit/loading/Query";
import { PayWebview } from "../../../link/PayWebview";
import { abortIfLeft } from "../../../toolkit/abortIfLeft";
import { stack } from "../../../toolkit/stack";
import { R } from "../R";
import { loadAlipayResult, loadIdentity, readIdentity, startAlipayCheck, type VerifiedIdentity } from "./identityApi";

/** Binds a name and an identity card to the account. Alipay checks them. */
export class IdAuthModel {
  name = "";
  number = "";
  readonly identity: Query<VerifiedIdentity>;
  readonly submit: AsyncAction<[]>;
  #hasLeft = false;

  constructor(life: AbortSignal) {
    const load = (signal: AbortSignal) => (this.#hasLeft ? this.#askResult(signal) : loadIdentity(signal));
    this.identity = new Query(life, load).orElse(readIdentity());
    this.submit = new AsyncAction(() => this.#submit(life));
    makeAutoObservable(this, { identity: false, submit: false }, { autoBind: true });
    // Runs only when the activity changes, not at the start. Going to the background sets the
    // flag, and the return refreshes, unless the identity is already checked.
    const comeBack = (isActive: boolean) => {
      this.#hasLeft = true;
      if (isActive && !this.identity.value?.isChecked) this.identity.refresh();
    };
    reaction(() => Util.isAppActive, comeBack, { signal: life });
  }

  /**
   * Only lengths are compared: 18 characters pass and 17 don't, whatever they are.
   */
  get canSubmit() {
    return this.name.length >= 2 && this.number.length === 18;
  }

  setName(text: string) {
    this.name = text;
  }

  setNumber(text: string) {
    this.number = text;
  }

  async #askResult(signal: AbortSignal) {
    const identity = await loadAlipayResult(signal);
    if (identity.isChecked) PayWebview.close().catch(reportError);
    // Waits for the account's own data, so that it is synchronised before the page shows the
    // result.
    await DataRepository.sync("idcard");
    return identity;
  }

  async #submit(life: AbortSignal) {
    // Copied before the dialog, so that exactly the values the user confirmed are sent.
    const { name, number } = this;
    if (!(await ConfirmDialog.show({ title: R.string("tips"), text: R.string("id_check", name, number) }))) return;
    const html = await abortIfLeft(startAlipayCheck(name, number, life));
    Toast.show(R.string("id_leaving"));
    stack.push("/alipayAuth", { html });
  }
}
