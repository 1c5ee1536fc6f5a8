import { makeAutoObservable } from "mobx";
import { toInt } from "../../../base/read";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Query } from "../../../kit/loading/Query";
import type { Entry } from "../../../toolkit/PageStack";
import { loadEnvelopeRecipient } from "../envelopesApi";
import { R } from "../R";
import type { EnvelopeRecipient } from "../register";
import { payEnvelope } from "./payEnvelope";

/** In whole coins. */
export const presetEnvelopeSums = [1, 6, 21, 66, 99, 188, 520, 1314, 3344];

/** The form for an envelope for one person: a preset sum, or a typed one. */
export class PersonalEnvelopeForm {
  preset = 0;
  typed = "";
  /** Whether the sender has to confirm the envelope before the receiver gets the money. */
  waits = false;
  readonly person: Query<Awaited<ReturnType<typeof loadEnvelopeRecipient>>>;
  readonly submit = new AsyncAction(async () => {
    const params = { to: this.entry.args.targetId, confirm: Number(this.waits) };
    await payEnvelope(this.entry, this.coins() * 100, { type: "chat-package", params });
  });

  constructor(readonly entry: Entry<EnvelopeRecipient>) {
    this.person = new Query(entry.life, (signal) => loadEnvelopeRecipient(entry.args.targetId, signal));
    makeAutoObservable(this, { entry: false, person: false, submit: false }, { autoBind: true });
  }

  choose(coins: number) {
    this.preset = coins;
    this.typed = "";
  }

  setText(text: string) {
    this.typed = text;
    this.preset = 0;
  }

  toggle() {
    this.waits = !this.waits;
  }

  /** The sum in whole coins. Throws an error that tells what is wrong with it. */
  coins() {
    if (this.typed.includes(".")) throw new Error(R.string("the_money_can_be_integer"));
    const coins = this.preset || toInt(this.typed);
    if (coins < 1) throw new Error(R.string("please_select_the_money"));
    return coins;
  }
}
