/*
 * Keeps what the sender enters for a family's envelope as raw text and turns it into a purchase on
 * submit. `submit` calls `cents()`, which checks the fields against each other and against the
 * loaded number of members, and hands the sum to `payEnvelope`.
 */
import { makeAutoObservable, runInAction } from "mobx";
import { toInt } from "../../../base/read";
import { RadioBottomSheet } from "../../../kit/dialogs/RadioBottomSheet";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Query } from "../../../kit/loading/Query";
import type { Entry } from "../../../toolkit/PageStack";
import { loadFamilySize } from "../envelopesApi";
import { R } from "../R";
import type { EnvelopeRecipient } from "../register";
import { payEnvelope } from "./payEnvelope";
import { toCents } from "./toCents";

/**
 * The order matters: the form takes its initial kind by index, so "random" is preselected.
 */
const kinds = [
  { key: "normal", label: R.string("normal_red_envelope") },
  { key: "random", label: R.string("random_lucky") },
] as const;

/** The form for an envelope that the members of a family share. */
export class FamilyEnvelopeForm {
  kind: (typeof kinds)[number] = kinds[1];
  total = "";
  count = "";
  wish = R.string("package_all_the_best");
  readonly members: Query<number>;
  /**
   * `total` in the params is the number of shares; the money goes separately, in cents. `cents()`
   * is evaluated as an argument, so a mistake in the form throws before `payEnvelope` starts.
   */
  readonly submit = new AsyncAction(async () => {
    const params = { groupId: this.entry.args.targetId, total: toInt(this.count), desc: this.wish, type: this.kind.key };
    await payEnvelope(this.entry, this.cents(), { type: "group-package", params });
  });

  constructor(readonly entry: Entry<EnvelopeRecipient>) {
    this.members = new Query(entry.life, (signal) => loadFamilySize(entry.args.targetId, signal));
    makeAutoObservable(this, { entry: false, members: false, submit: false }, { autoBind: true });
  }

  fill(field: "total" | "count" | "wish", text: string) {
    this[field] = text;
  }

  async chooseKind() {
    const chosen = await RadioBottomSheet.show(kinds, { title: R.string("select_red_envelope_type") });
    // After the `await` the action has ended, so the change needs one of its own. Without a choice
    // the kind stays.
    if (chosen) runInAction(() => (this.kind = chosen));
  }

  /** The total sum. Throws an error that tells what is wrong with the form. */
  cents() {
    const [cents, count] = [toCents(this.total), toInt(this.count)];
    if (cents <= 0) throw new Error(R.string("please_input_total_money_of_envelope"));
    if (count <= 0) throw new Error(R.string("please_input_num_of_envelope"));
    // Until the members are loaded the limit is 0, so a positive count is refused.
    if (count > (this.members.value ?? 0)) throw new Error(R.string("the_num_of_envelop_more_than_person"));
    // A share is at least one cent: 0.05 coins for 6 shares fail as 5 < 6, while 0.06 coins just
    // pass.
    if (cents < count) throw new Error(R.string("the_money_of_envelop_too_little"));
    return cents;
  }
}
