import { makeAutoObservable, runInAction } from "mobx";
import { getManager } from "../../../base/managers";
import { platform } from "../../../base/phone/platform";
import { Util } from "../../../base/phone/Util";
import { Session } from "../../../base/session/Session";
import { RadioBottomSheet } from "../../../kit/dialogs/RadioBottomSheet";
import { showError } from "../../../kit/dialogs/Toast";
import { PagedList } from "../../../kit/lists/PagedList";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { keepFresh } from "../../../kit/loading/keepFresh";
import { Query } from "../../../kit/loading/Query";
import type { Entry } from "../../../toolkit/PageStack";
import type { SafePromise } from "../../../toolkit/SafePromise";
import { type MonthSum, monthlyIncomeOf, startOfLastMonth } from "./months";
import { R } from "./R";
import {
  type EnvelopeLine,
  loadBills,
  loadIncome,
  loadPendingEnvelopes,
  removeLine,
  type StatementLine,
  settleEnvelope,
} from "./statementApi";

export type StatementTab = "all" | "cash" | "package" | "income";

/** The id alone is not unique, because some services number each kind of record separately. */
const keyOf = ({ id, dateline }: StatementLine) => `${id} ${dateline}`;

export class StatementModel {
  at: StatementTab = "all";
  /** Whether a purchase in the phone's store has not been credited yet. */
  canRestore = false;
  readonly tabs: StatementTab[] = [
    "all",
    ...(platform === "android" ? ["cash" as const] : []),
    "package",
    ...(Session.role === "GOD" && !Util.isOrbelune ? ["income" as const] : []),
  ];
  /** Settles a red envelope, then loads the list again, which also shows the outcome of a failed request. */
  readonly settle = new AsyncAction(async (packet: EnvelopeLine) => {
    const label = R.string(packet.isMine ? "packet_confirm" : "packet_cancel");
    if (!(await RadioBottomSheet.show([{ label }], { title: R.string("packet_choose") }))) return;
    await settleEnvelope(packet).catch(showError);
    if (!this.#life.aborted) await this.packets.refresh();
  });
  readonly remove = removeLine;
  readonly restore = new AsyncAction(async () => {
    await getManager("pay").restoreIAP();
    await Promise.all([this.#lookIntoStore(), this.bills("all").reload()]);
  });
  readonly #life: AbortSignal;
  /** The lists, created when their tab is first opened. */
  readonly #bills = new Map<"all" | "cash", PagedList<StatementLine>>();
  #packets: PagedList<EnvelopeLine> | undefined;
  #income: Query<MonthSum[]> | undefined;

  constructor(entry: Pick<Entry, "life" | "stack">) {
    this.#life = entry.life;
    makeAutoObservable(
      this,
      { tabs: false, settle: false, remove: false, restore: false, bills: false, packets: false, income: false },
      { autoBind: true },
    );
    this.#lookIntoStore();
    keepFresh(entry, this.#reload);
  }

  #lookIntoStore(): SafePromise;
  async #lookIntoStore() {
    const can = await getManager("pay")
      .canRestoreIAP()
      .catch(() => false); // after a failure, the page does not offer to restore purchases
    runInAction(() => (this.canRestore = can));
  }

  /** Opens a tab and reloads its list. */
  select(tab: StatementTab) {
    this.at = tab;
    this.#reload();
  }

  #reload = () => {
    const { at } = this;
    const seen = at === "package" ? this.#packets : at === "income" ? this.#income : this.#bills.get(at);
    seen?.reload();
  };

  bills(type: "all" | "cash") {
    const list = this.#bills.get(type) ?? new PagedList(this.#life, (page, signal) => loadBills(type, page, signal), keyOf);
    this.#bills.set(type, list);
    return list;
  }

  get packets() {
    this.#packets ??= new PagedList(this.#life, (_, signal) => loadPendingEnvelopes(signal), keyOf);
    return this.#packets;
  }

  get income() {
    this.#income ??= new Query(this.#life, async (signal) => monthlyIncomeOf(await loadIncome(startOfLastMonth(), signal)));
    return this.#income;
  }
}
