import { makeAutoObservable, reaction } from "mobx";
import { Util } from "../../../base/phone/Util";
import { DataRepository } from "../../../base/session/DataRepository";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { Toast } from "../../../kit/dialogs/Toast";
import { Attempt } from "../../../kit/loading/Attempt";
import { Loaded } from "../../../kit/loading/Loaded";
import { PayWebview } from "../../../link/PayWebview";
import { inPlace } from "../../../toolkit/inPlace";
import { stack } from "../../../toolkit/stack";
import { R } from "../R";
import { beginCheck, type Identity, loadIdentity, queryIdentity, readIdentity } from "./identityApi";

/** Binds a name and an identity card to the account. Alipay checks them. */
export class IdAuthModel {
  name = "";
  number = "";
  readonly identity: Loaded<Identity>;
  readonly submit: Attempt<[]>;
  #hasLeft = false;

  constructor(life: AbortSignal) {
    const load = (signal: AbortSignal) => (this.#hasLeft ? this.#askResult(signal) : loadIdentity(signal));
    this.identity = new Loaded(life, load).orElse(readIdentity());
    this.submit = new Attempt(() => this.#submit(life));
    makeAutoObservable(this, { identity: false, submit: false }, { autoBind: true });
    const comeBack = (isActive: boolean) => {
      this.#hasLeft = true;
      if (isActive && !this.identity.value?.isChecked) this.identity.refresh();
    };
    reaction(() => Util.isAppActive, comeBack, { signal: life });
  }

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
    const identity = await queryIdentity(signal);
    if (identity.isChecked) PayWebview.close().catch(reportError);
    await DataRepository.sync("idcard");
    return identity;
  }

  async #submit(life: AbortSignal) {
    const { name, number } = this;
    if (!(await ConfirmDialog.show({ title: R.string("tips"), text: R.string("id_check", name, number) }))) return;
    const html = await inPlace(beginCheck(name, number, life));
    Toast.show(R.string("id_leaving"));
    stack.push("/alipayAuth", { html });
  }
}
