import { makeAutoObservable, runInAction } from "mobx";
import { getManager } from "../../../base/managers";
import { platform } from "../../../base/phone/platform";
import { Util } from "../../../base/phone/Util";
import { Session } from "../../../base/session/Session";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { keepFresh } from "../../../kit/loading/keepFresh";
import { Query } from "../../../kit/loading/Query";
import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { LocalAuth } from "../lock/LocalAuth";
import { type AccountBindings, type Binding, emptyAccountBindings, loadAccountBindings, unbindAccount } from "./accountApi";
import { R } from "./R";

interface Row {
  title: string;
  value?: string | undefined;
  open(): unknown;
}

export class AccountSettingModel {
  /** The device's name for its lock; undefined if it has none. */
  lockTitle: string | undefined = undefined;
  readonly account: Query<AccountBindings>;
  readonly lock = new AsyncAction((on: boolean) => this.#lock(on));

  constructor(entry: Entry) {
    const load = async (signal: AbortSignal) => {
      const lockTitle = await LocalAuth.bioLoginTitle().catch(() => this.lockTitle);
      runInAction(() => (this.lockTitle = lockTitle));
      return loadAccountBindings(signal);
    };
    this.account = new Query(entry.life, load).orElse(emptyAccountBindings);
    makeAutoObservable(this, { account: false, lock: false }, { autoBind: true });
    keepFresh(entry, this.account.reload);
  }

  get isLocked() {
    return LocalAuth.isUsed(Session.uid);
  }

  /** Rows in three groups: login, safety, closing the account. The lock's switch ends the first group. */
  rows(account: AccountBindings): Row[][] {
    const { mobile, safeMobile, wechat, qq, idcard, earns } = account;
    const state = idcard >= 3 ? "account_checked" : idcard === 1 ? "account_checking" : "account_unchecked";
    const withdraws = earns && idcard >= 3 && !Util.isVerify && platform === "android";
    const unbound = account === emptyAccountBindings ? undefined : R.string("account_unbound");
    return [
      [
        { title: R.string("account_phone"), value: mobile || unbound, open: () => this.#number("bind", mobile) },
        { title: R.string("account_wechat"), value: wechat?.nickname, open: () => this.#outside("wechat", wechat) },
        { title: "QQ", value: qq?.nickname, open: () => this.#outside("qq", qq) },
      ],
      [
        {
          title: R.string("account_safe_phone"),
          value: safeMobile || unbound,
          open: () => this.#number("safe_bind", safeMobile),
        },
        ...(earns
          ? [{ title: R.string("account_identity"), value: R.string(state), open: () => stack.push("/idCard", {}) }]
          : []),
        ...(withdraws
          ? [{ title: R.string("account_withdrawal"), open: () => getManager("settings").openCashBankSetScreen() }]
          : []),
      ],
      [{ title: R.string("account_cancel"), open: () => stack.push("/cancellation", {}) }],
    ];
  }

  async #number(type: "bind" | "safe_bind", mobile: string) {
    const isSafe = type === "safe_bind";
    if (!mobile) {
      const title = R.string(isSafe ? "account_bind_safe" : "account_bind_phone");
      return void getManager("login").openPhoneLogin({ type, title });
    }
    const text = R.string(isSafe ? "account_change_safe" : "account_change_phone");
    if (await ConfirmDialog.show({ text })) stack.push("/bindChange", { mobile, type });
  }

  async #outside(app: "wechat" | "qq", binding: Binding | undefined) {
    const { loginByWechat, loginByQQ } = getManager("login");
    if (!binding) return (app === "wechat" ? loginByWechat : loginByQQ)({ type: "bind", onComplete: this.#bound });
    if (!(await ConfirmDialog.show({ text: R.string(`account_unbind_${app}`) }))) return;
    await unbindAccount(app, binding.key).finally(this.account.refresh); // also if the response got lost
    Toast.show(R.string("account_unbind_done"));
  }

  #bound = () => {
    Toast.show(R.string("account_bind_done"));
    this.account.refresh();
    return true;
  };

  /** Turns the lock on or off. Both need a fingerprint or a face, so that only the phone's owner can do it. */
  async #lock(on: boolean) {
    const { uid } = Session;
    if (!(await LocalAuth.authBio())) return Toast.show(R.string("account_lock_refused"));
    if (on) await LocalAuth.used(uid);
    else LocalAuth.removeBio(uid);
    Toast.show(R.string("account_lock_done"));
  }
}
