import { makeAutoObservable } from "mobx";
import { getManager } from "../../../base/managers";
import { isLost } from "../../../base/requests/XhrError";
import { Session } from "../../../base/session/Session";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { reasonOf, showError, Toast } from "../../../kit/dialogs/Toast";
import { Attempt } from "../../../kit/loading/Attempt";
import { keepTrue } from "../../../kit/loading/keepTrue";
import { Loaded } from "../../../kit/loading/Loaded";
import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { enterAccount } from "../enterAccount";
import { JuvenilesMode } from "../juveniles/JuvenilesMode";
import { knowsPassword } from "../juveniles/knowsPassword";
import { R } from "../R";
import { mayTakeOrders } from "./mayTakeOrders";
import { loadSettings, logInTo, readSettings, type SwitchName, switches } from "./settingsApi";

export class SettingModel {
  /** All accounts are listed, not only the first three. */
  expanded = false;
  readonly settings: Loaded<Awaited<ReturnType<typeof loadSettings>>>;
  readonly logInTo = new Attempt((uid: number) => this.#logInTo(uid));
  readonly #life: AbortSignal;

  constructor(entry: Entry) {
    this.#life = entry.life;
    this.settings = new Loaded(entry.life, loadSettings).orElse(readSettings());
    makeAutoObservable(this, { settings: false, logInTo: false }, { autoBind: true });
    keepTrue(entry, this.settings.reload);
  }

  toggle() {
    this.expanded = !this.expanded;
  }

  /** The switch moves once the service has agreed. */
  async turn(name: SwitchName, isOn: boolean) {
    try {
      if (name === "invitations" && isOn && !(await mayTakeOrders())) return;
      await switches[name](isOn, this.#life);
      this.settings.change((value) => ({ ...value, switches: { ...value.switches, [name]: isOn } }));
      if (name !== "invitations") Toast.show(R.string("setting_done"));
    } catch (error) {
      showError(error);
      if (isLost(error)) this.settings.reload(); // it may have been done
    }
  }

  async #logInTo(uid: number) {
    if (JuvenilesMode.isActive() && !(await knowsPassword())) return;
    try {
      await enterAccount(() => logInTo(uid), R.string("setting_loading"), R.string("setting_switched"));
    } catch (error) {
      showError(error);
      if (Session.isLogined && reasonOf(error) !== undefined) stack.push("/safeMobileInput", { type: "check", uid });
    }
  }

  async addAccount() {
    if (!(await ConfirmDialog.show({ text: R.string("setting_bind_safe") }))) return;
    getManager("login").openPhoneLogin({ type: "safe_bind", title: R.string("setting_bind_safe_title") });
  }
}
