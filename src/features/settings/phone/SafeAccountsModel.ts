import { makeAutoObservable, runInAction } from "mobx";
import { showError } from "../../../kit/dialogs/Toast";
import type { Entry } from "../../../toolkit/PageStack";
import { loadSafeAccounts, type SafeAccount } from "./phoneApi";
import { R } from "./R";

/** The accounts of a safe number, loaded with the code that was sent to it. The page closes if there are none. */
export class SafeAccountsModel {
  accounts: SafeAccount[] = [];
  token = "";

  constructor(entry: Entry<{ mobile: string; code: string }>) {
    makeAutoObservable(this);
    this.load(entry).catch((error) => {
      if (entry.ended) return;
      entry.close();
      showError(error);
    });
  }

  async load({ args, life }: Entry<{ mobile: string; code: string }>) {
    const { accounts, token } = await loadSafeAccounts(args, life);
    if (!accounts.length) throw new Error(R.string("safe_nobody"));
    runInAction(() => Object.assign(this, { accounts, token }));
  }
}
