import { Session } from "../../../base/session/Session";
import { showError } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { keepFresh } from "../../../kit/loading/keepFresh";
import { Query } from "../../../kit/loading/Query";
import type { Entry } from "../../../toolkit/PageStack";
import { loadPersonalEnvelope, type PersonalEnvelopeData, settlePersonalEnvelope } from "../envelopesApi";
import type { ReceivedEnvelope } from "../register";

/** The action that is open to the user: the sender can confirm the envelope, the receiver can return it. */
export const envelopeActionFor = ({ from, waits, status }: PersonalEnvelopeData, me: number) =>
  waits && status === "sent" ? (from === me ? ("confirm" as const) : ("cancel" as const)) : undefined;

/** A red envelope from one person to another. */
export class PersonalEnvelope {
  readonly packet: Query<PersonalEnvelopeData>;
  /** Confirms or returns the envelope, then loads it again, which also shows the outcome of a failed request. */
  readonly settle = new AsyncAction(async () => {
    const { value } = this.packet;
    const act = value && envelopeActionFor(value, Session.uid);
    if (!act) return;
    await settlePersonalEnvelope(this.entry.args.id, act).catch(showError);
    await this.packet.refresh();
  });

  constructor(readonly entry: Entry<ReceivedEnvelope>) {
    this.packet = new Query(entry.life, (signal) => loadPersonalEnvelope(entry.args.id, signal));
    keepFresh(entry, this.packet.reload);
  }
}
