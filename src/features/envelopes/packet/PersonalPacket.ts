import { Session } from "../../../base/session/Session";
import { showError } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { keepFresh } from "../../../kit/loading/keepFresh";
import { Query } from "../../../kit/loading/Query";
import type { Entry } from "../../../toolkit/PageStack";
import { answerPacket, loadPacket, type PrivatePacket } from "../envelopesApi";
import type { ReceivedEnvelope } from "../register";

/** The action that is open to the user: the sender can confirm the envelope, the receiver can return it. */
export const actFor = ({ from, waits, status }: PrivatePacket, me: number) =>
  waits && status === "sent" ? (from === me ? ("confirm" as const) : ("cancel" as const)) : undefined;

/** A red envelope from one person to another. */
export class PersonalPacket {
  readonly packet: Query<PrivatePacket>;
  /** Confirms or returns the envelope, then loads it again, which also shows the outcome of a failed request. */
  readonly settle = new AsyncAction(async () => {
    const { value } = this.packet;
    const act = value && actFor(value, Session.uid);
    if (!act) return;
    await answerPacket(this.entry.args.id, act).catch(showError);
    await this.packet.refresh();
  });

  constructor(readonly entry: Entry<ReceivedEnvelope>) {
    this.packet = new Query(entry.life, (signal) => loadPacket(entry.args.id, signal));
    keepFresh(entry, this.packet.reload);
  }
}
