import { makeAutoObservable, runInAction } from "mobx";
import { Session } from "../../../base/Session";
import { Attempt } from "../../../kit/Attempt";
import { ConfirmDialog } from "../../../kit/ConfirmDialog";
import { Toast } from "../../../kit/Toast";
import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { type CancellationState, endCancellation, loadCancellation } from "./closingApi";
import { forgetAccount } from "./forgetAccount";
import { R } from "./R";

/** The way out for good: asked for, approved by the staff, and then confirmed or taken back. */
export class CancellationModel {
  state: CancellationState = "Normal";
  phone = "";
  readonly load: Attempt<[]>;
  readonly apply = new Attempt(async () => {
    if (await stack.push("/verifyPhone", { phone: this.phone })) await this.load.run();
  });
  readonly confirm = new Attempt(() => this.#confirm());

  constructor(readonly entry: Entry) {
    this.load = new Attempt(async () => {
      const known = await loadCancellation(entry.life);
      runInAction(() => Object.assign(this, known));
    });
    makeAutoObservable(this, { entry: false, load: false, apply: false, confirm: false });
    this.load.run();
  }

  async #confirm() {
    const agrees = await ConfirmDialog.show({
      text: R.string("cancel_sure"),
      positive: R.string("cancel_now"),
      negative: R.string("cancel_not"),
      isBarrierDismissible: false,
    });
    if (this.entry.ended) return; // the login ended meanwhile: the next one has not answered
    const { uid } = Session; // the service ends the login with the account
    await endCancellation(agrees ? "confirm" : "cancel");
    if (agrees) forgetAccount(uid);
    else this.entry.close();
    Toast.show(R.string(agrees ? "cancel_done" : "cancel_taken_back"));
  }
}
