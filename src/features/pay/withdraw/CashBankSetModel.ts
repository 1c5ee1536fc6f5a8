/*
 * Edits a bank account on a local copy and sends it for saving after a confirmation. The loaded
 * card is copied into `card` by a reaction, the rows change `card` through `put`, and `#submit`
 * checks it before the dialog saves it. After that the query is refreshed, which brings the
 * service's version back into `card` the same way. Edits that aren't submitted exist only in this
 * model.
 */
import { makeAutoObservable, reaction } from "mobx";
import type { Payee } from "../../../../wire/earnings";
import { isEmail, isMobile } from "../../../base/words/contacts";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { RadioBottomSheet } from "../../../kit/dialogs/RadioBottomSheet";
import { Toast } from "../../../kit/dialogs/Toast";
import { openFormScreen } from "../../../kit/form/openFormScreen";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Query } from "../../../kit/loading/Query";
import { banks, cityMaps } from "./places";
import { R } from "./R";
import { loadBankCard, saveBankCard } from "./withdrawApi";

type Field = keyof Payee;
/**
 * The keys that `R.string` accepts, so a misspelled title or hint fails to compile.
 */
type Text = Parameters<typeof R.string>[0];

interface Row {
  field: Field;
  title: string;
  hint: string;
  edit(): Promise<unknown>;
}

/** The bank account that the user's earnings go to. The staff checks it before the first payout. */
export class CashBankSetModel {
  /**
   * Starts with empty texts, so the rows can show their hints and the check in `#submit` can treat
   * a missing value like an empty one.
   */
  card: Payee = { name: "", bankname: "", banknum: "", bankprov: "", bankcity: "", bankposition: "", alicard: "" };
  readonly known: Query<Awaited<ReturnType<typeof loadBankCard>>>;
  readonly edit = new AsyncAction((row: Row) => row.edit());
  readonly submit = new AsyncAction(() => this.#submit());

  constructor(life: AbortSignal) {
    this.known = new Query(life, loadBankCard);
    makeAutoObservable(this, { known: false, edit: false, submit: false });
    // Each newly loaded value overwrites the fields it contains, including edits not yet
    // submitted. The signal ends the reaction together with the page.
    reaction(
      () => this.known.value,
      (known) => known && this.put(known.card),
      { signal: life },
    );
  }

  /**
   * MobX runs this as an action, so a province and the cleared city change in one step and no
   * observer sees the new province with the old city.
   */
  put(change: Partial<Payee>) {
    Object.assign(this.card, change);
  }

  /**
   * One list serves both the screen and `#submit`, which takes the titles of empty fields from it.
   * A new row is therefore required on submit unless it is excluded there, as `alicard` is.
   */
  get rows(): Row[] {
    const row = (field: Field, title: Text, hint: Text, edit: () => Promise<unknown>) => ({
      field,
      title: R.string(title),
      hint: R.string(hint),
      edit,
    });
    return [
      row("bankname", "setting_bank", "setting_eg_bank", () => this.#choose("bankname", "card_choose_bank", banks)),
      row("banknum", "setting_bank_num", "setting_eg_bank_num", () =>
        this.#write("banknum", "setting_bank_num", "card_number_hint", 32),
      ),
      row("name", "setting_bank_name", "setting_eg_bank_name", () =>
        this.#write("name", "setting_bank_name", "card_name_hint", 32),
      ),
      row("bankprov", "card_province", "card_eg_province", () => this.#chooseProvince()),
      row("bankcity", "card_city", "card_eg_city", () => this.#chooseCity()),
      row("bankposition", "card_branch", "card_eg_branch", () =>
        this.#write("bankposition", "card_branch", "card_branch_hint", 64),
      ),
      row("alicard", "setting_alipay_account", "setting_eg_alipay_account", () =>
        this.#write("alicard", "setting_alipay_account", "card_alipay_hint", 64),
      ),
    ];
  }

  async #write(field: Field, title: Text, hint: Text, maxLength: number) {
    const value = this.card[field];
    const form = { title: R.string(title), placeholder: R.string(hint), value, allowEmpty: false, maxLength };
    const text = await openFormScreen(form);
    // Undefined means that no text was entered, and the old value stays.
    if (text !== undefined) this.put({ [field]: text });
  }

  #chooseProvince = () => this.#choose("bankprov", "card_province", [...cityMaps.keys()]);

  /** Asks for the province first if none is chosen. */
  async #chooseCity() {
    // A function rather than a value, because the province may change between the two checks. With
    // no province the list is empty and the user is asked for one; if he dismisses that, it is
    // still empty and the second sheet doesn't open. A saved province that `cityMaps` lacks is
    // handled the same way.
    const cities = () => cityMaps.get(this.card.bankprov) ?? [];
    if (!cities().length) await this.#chooseProvince();
    if (cities().length) await this.#choose("bankcity", "card_city", cities());
  }

  /** Lets the user choose a value. Another province clears the city. */
  async #choose(field: Field, title: Text, names: readonly string[]) {
    const chosen = await RadioBottomSheet.show(
      names.map((label) => ({ label })),
      { title: R.string(title) },
    );
    // For other fields the spread of `false` adds nothing. Choosing a province puts both
    // `bankcity: ""` and the new `bankprov` into one change.
    if (chosen) this.put({ ...(field === "bankprov" && { bankcity: "" }), [field]: chosen.label });
  }

  async #submit() {
    const { owner = "", papers = "" } = this.known.value ?? {};
    const { name, bankname, banknum, bankprov, bankcity, bankposition, alicard } = this.card;
    // `alicard` is left out here because its format is checked separately below.
    const empty = this.rows.filter(({ field }) => field !== "alicard" && !this.card[field]).map(({ title }) => title);
    // The user's identity isn't a row of this form, so it is added by hand, in front. With no
    // papers and an empty bank name the message lists the identity and then the bank, joined by
    // "、".
    const missing = owner && papers ? empty : [R.string("card_identity"), ...empty];
    if (missing.length) return Toast.show(R.string("card_incomplete", missing.join("、")));
    if (!isMobile(alicard) && !isEmail(alicard)) return Toast.show(R.string("card_wrong_alipay"));
    // The order has to match the places in the `card_check` text. Province and city share one
    // place, so there are eight values.
    const facts = [owner, name, papers, bankname, banknum, `${bankprov},${bankcity}`, bankposition, alicard];
    const question = { title: R.string("tips"), text: R.string("card_check", ...facts) };
    // The dialog itself runs the saving. Unless it reports success, there is no toast and the
    // edits stay in `card`.
    if (!(await ConfirmDialog.show({ ...question, work: () => saveBankCard(this.card) }))) return;
    Toast.show(R.string("card_sent"));
    await this.known.refresh();
  }
}
