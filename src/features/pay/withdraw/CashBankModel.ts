/*
 * Holds the state of a page that pays out income to a bank account. The typed text and the loaded
 * terms together give `cents`, and `submit` asks the user, sends the sum and closes the page. A
 * failure keeps the page open and loads the terms again.
 */
import { makeAutoObservable } from "mobx";
import type { IncomeKind } from "../../../../wire/earnings";
import { parseCents } from "../../../base/words/figures";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Query } from "../../../kit/loading/Query";
import type { Entry } from "../../../toolkit/PageStack";
import { confirmRepeat, type RepeatChoice } from "../lost/confirmRepeat";
import { R } from "./R";
import { minPayoutCents } from "./sums";
import { findLostWithdrawal, loadWithdrawalTerms, type WithdrawalTerms, withdrawIncome } from "./withdrawApi";

export class CashBankModel {
  input = "";
  readonly terms: Query<WithdrawalTerms>;
  readonly submit = new AsyncAction(() => this.#submit());

  constructor(readonly entry: Entry<{ from: IncomeKind }>) {
    this.terms = new Query(entry.life, (signal) => loadWithdrawalTerms(entry.args.from, signal));
    makeAutoObservable(this, { entry: false, terms: false, submit: false }, { autoBind: true });
  }

  setText(text: string) {
    this.input = text;
  }

  get cents() {
    // Until the terms are loaded the upper limit is 0. `#submit` takes undefined as a sum that
    // can't be withdrawn.
    return parseCents(this.input, minPayoutCents, this.terms.value?.money ?? 0);
  }

  get isEnough() {
    // Compares the whole balance with the minimum, whatever sum is typed.
    const { value } = this.terms;
    return !!value && value.money >= value.min;
  }

  async #submit() {
    const { cents, entry } = this;
    const { bankname, banknum, name = "" } = this.terms.value ?? {};
    if (!bankname || !banknum || !name) return;
    if (cents === undefined) return Toast.show(R.string("setting_input_invalid_cash"));
    // this dialog closes before the request: after a lost response, a second "yes" in it would withdraw the sum twice
    const wish = await this.#ask(cents);
    // An answer that is neither "no" nor "yes" sends nothing, but still closes the page with the
    // toast below.
    if (wish === "no") return;
    try {
      if (wish === "yes") await withdrawIncome(cents, name, entry.args.from);
    } catch (error) {
      // The sum may have left the balance although the request failed, so the old terms can't be
      // relied on.
      this.terms.reload();
      throw error;
    }
    entry.close();
    Toast.show(R.string("setting_apply_waiting"));
  }

  async #ask(cents: number): Promise<RepeatChoice> {
    const { args, life } = this.entry;
    // If an earlier withdrawal of this sum from the same income is found, its question replaces
    // the ordinary one, so the user isn't asked twice.
    const last = findLostWithdrawal(cents, args.from);
    const wish = last && (await confirmRepeat(last, life));
    return wish ?? ((await ConfirmDialog.show({ text: R.string("setting_withdrae_notice") })) ? "yes" : "no");
  }
}
