import { Session } from "../../../base/session/Session";
import { showError } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { keepFresh } from "../../../kit/loading/keepFresh";
import { Query } from "../../../kit/loading/Query";
import type { Entry } from "../../../toolkit/PageStack";
import { answerPacket, loadPacket, type PrivatePacket } from "../envelopesApi";
import type { ReceivedEnvelope } from "../register";

/** What the user may do with it: its sender completes it, its receiver gives it back. */
export const actFor = ({ from, waits, status }: PrivatePacket, me: number) =>
  waits && status === "sent" ? (from === me ? ("confirm" as const) : ("cancel" as const)) : undefined;

/** A red envelope from one person to another. */
export class PersonalPacket {
  readonly packet: Query<PrivatePacket>;
  /** Whatever came of it, the envelope tells how things stand. */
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
