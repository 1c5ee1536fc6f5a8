import { makeAutoObservable } from "mobx";
import type { IncomeKind } from "../../../../wire/earnings";
import { getManager } from "../../../base/managers";
import { toInt } from "../../../base/read";
import { reportStatistics } from "../../../base/reports/reports";
import { Session } from "../../../base/session/Session";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { keepFresh } from "../../../kit/loading/keepFresh";
import type { Entry } from "../../../toolkit/PageStack";
import type { SafePromise } from "../../../toolkit/SafePromise";
import { startWithdrawal } from "../withdraw/startWithdrawal";
import { loadAccountSums, type WithdrawalTargets } from "./balanceApi";

/** The user's money, in hundredths. The sums are read from `Session`, which follows each change of the account. */
export class BalanceModel {
  readonly recharge = new AsyncAction(async () => {
    if (await getManager("settings").openRechargeScreen()) await this.refresh();
  });
  readonly withdraw = new AsyncAction((from: IncomeKind) => startWithdrawal(from, this.#ways).finally(this.refresh));
  #ways: WithdrawalTargets = { url: "", parent: { uid: 0, name: "" } };
  readonly #life: AbortSignal;

  constructor(entry: Pick<Entry, "life" | "stack">) {
    this.#life = entry.life;
    makeAutoObservable(this, { recharge: false, withdraw: false }, { autoBind: true });
    reportStatistics("recharge.into");
    keepFresh(entry, this.refresh);
    this.refresh();
  }

  /** Loads the sums. After a failure the last ones stay. */
  refresh(): SafePromise;
  async refresh() {
    const asked = Session.moment;
    const known = await loadAccountSums(this.#life).catch(() => undefined);
    if (!known || this.#life.aborted) return;
    this.#ways = known.ways;
    await Session.setValues({ _money: known.sums }, asked);
  }

  /** The balance for all uses. Debts are a negative sum, and a sum that is not known yet is undefined. */
  get general() {
    const debts = Math.abs(this.#sum("money_debts") ?? 0);
    return debts ? -debts : this.#sum("money");
  }
  get forOrders() {
    return this.#sum("money_order");
  }
  get cash() {
    return this.#sum("money_cash");
  }
  get charm() {
    return this.#sum("money_cash_b");
  }

  #sum(name: string) {
    const sum = Session.getMap("_money")[name];
    return sum === undefined ? undefined : toInt(sum);
  }
}
