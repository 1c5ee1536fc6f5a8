/*
 * Holds the state of the settings page and carries out its actions. The settings come from a query
 * that starts from the data readable without a response and is kept fresh with the page's entry. A
 * switch changes in that data after its request has succeeded, so the page shows what the service
 * accepted. Logging in to another account first passes the password of the juveniles mode if that
 * is active.
 */
import { makeAutoObservable } from "mobx";
import { getManager } from "../../../base/managers";
import { isOutcomeUnknown } from "../../../base/requests/XhrError";
import { Session } from "../../../base/session/Session";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { showError, shownErrorText, Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { keepFresh } from "../../../kit/loading/keepFresh";
import { Query } from "../../../kit/loading/Query";
import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { JuvenilesMode } from "../juveniles/JuvenilesMode";
import { verifyYouthPassword } from "../juveniles/verifyYouthPassword";
import { R } from "../R";
import { switchAccount } from "../switchAccount";
import { checkMayTakeOrders } from "./checkMayTakeOrders";
import { loadSettings, readSettings, requestAccountLogin, type SwitchName, switchRequests } from "./settingsApi";

export class SettingModel {
  /** Whether all accounts are listed, not only the first three. */
  expanded = false;
  readonly settings: Query<Awaited<ReturnType<typeof loadSettings>>>;
  readonly logInTo = new AsyncAction((uid: number) => this.#logInTo(uid));
  readonly #life: AbortSignal;

  constructor(entry: Entry) {
    this.#life = entry.life;
    this.settings = new Query(entry.life, loadSettings).orElse(readSettings());
    // `autoBind` lets the views pass `toggle`, `turn` and `addAccount` around without the model.
    // The query and the action stay as they are, not wrapped by MobX.
    makeAutoObservable(this, { settings: false, logInTo: false }, { autoBind: true });
    keepFresh(entry, this.settings.reload);
  }

  toggle() {
    this.expanded = !this.expanded;
  }

  /** Moves a switch once the service has agreed. */
  async turn(name: SwitchName, isOn: boolean) {
    try {
      // Checked just for turning on, so invitations can be turned off without the conditions. The
      // check stands inside the `try`, so its errors are shown too.
      if (name === "invitations" && isOn && !(await checkMayTakeOrders())) return;
      await switchRequests[name](isOn, this.#life);
      // Replaces one switch in the present value and keeps the others, which may have changed
      // during the request.
      this.settings.change((value) => ({ ...value, switches: { ...value.switches, [name]: isOn } }));
      if (name !== "invitations") Toast.show(R.string("setting_done"));
    } catch (error) {
      showError(error);
      if (isOutcomeUnknown(error)) this.settings.reload(); // the service may have changed it
    }
  }

  async #logInTo(uid: number) {
    if (JuvenilesMode.isActive() && !(await verifyYouthPassword())) return;
    try {
      await switchAccount(() => requestAccountLogin(uid), R.string("setting_loading"), R.string("setting_switched"));
    } catch (error) {
      showError(error);
      // Offers the check of the safe number if somebody is still logged in and the error had a
      // text to show.
      if (Session.isLogined && shownErrorText(error) !== undefined) stack.push("/safeMobileInput", { type: "check", uid });
    }
  }

  async addAccount() {
    if (!(await ConfirmDialog.show({ text: R.string("setting_bind_safe") }))) return;
    getManager("login").openPhoneLogin({ type: "safe_bind", title: R.string("setting_bind_safe_title") });
  }
}
