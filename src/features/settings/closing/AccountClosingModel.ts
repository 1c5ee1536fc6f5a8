import { Session } from "../../../base/session/Session";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { keepFresh } from "../../../kit/loading/keepFresh";
import { Query } from "../../../kit/loading/Query";
import { abortIfLeft } from "../../../toolkit/abortIfLeft";
import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { decideAccountClosing, loadAccountClosing } from "./closingApi";
import { forgetAccount } from "./forgetAccount";
import { R } from "./R";

/** Closing an account: the user applies, the staff approves, then the user confirms or takes it back. */
export class AccountClosingModel {
  readonly status: Query<Awaited<ReturnType<typeof loadAccountClosing>>>;
  readonly apply = new AsyncAction(async (phone: string) => {
    if (this.status.value?.obstacles.size) await abortIfLeft(this.status.refresh());
    const [obstacle] = this.status.value?.obstacles.values() ?? [];
    if (obstacle) return Toast.show(obstacle); // shown before the user waits for a code
    await stack.push("/verifyPhone", { phone });
  });
  readonly confirm = new AsyncAction(() => this.#confirm());

  constructor(readonly entry: Entry) {
    this.status = new Query(entry.life, loadAccountClosing).orElse({ state: "Normal", phone: "", obstacles: new Map() });
    keepFresh(entry, this.status.reload); // the staff may have decided meanwhile
  }

  async #confirm() {
    const agrees = await ConfirmDialog.show({
      text: R.string("cancel_sure"),
      positive: R.string("cancel_now"),
      negative: R.string("cancel_not"),
      isBarrierDismissible: false,
    });
    if (this.entry.ended) return; // the user has logged out: his decision must not affect the next account
    const { uid } = Session; // read first, because the service ends the login with the account
    await decideAccountClosing(agrees ? "confirm" : "cancel");
    if (agrees) forgetAccount(uid);
    else this.entry.close();
    Toast.show(R.string(agrees ? "cancel_done" : "cancel_taken_back"));
  }
}
