import { Session } from "../../../base/session/Session";
import { showError } from "../../../kit/dialogs/Toast";
import { Attempt } from "../../../kit/loading/Attempt";
import { keepTrue } from "../../../kit/loading/keepTrue";
import { Loaded } from "../../../kit/loading/Loaded";
import type { Entry } from "../../../toolkit/PageStack";
import { answerPacket, loadPacket, type Packet } from "../envelopesApi";
import type { Received } from "../register";

/** What the user may do with it: its sender completes it, its receiver gives it back. */
export const actFor = ({ from, waits, status }: Packet, me: number) =>
  waits && status === "sent" ? (from === me ? ("confirm" as const) : ("cancel" as const)) : undefined;

/** A red envelope from one person to another. */
export class PersonalPacket {
  readonly packet: Loaded<Packet>;
  /** Whatever came of it, the envelope tells how things stand. */
  readonly settle = new Attempt(async () => {
    const { value } = this.packet;
    const act = value && actFor(value, Session.uid);
    if (!act) return;
    await answerPacket(this.entry.args.id, act).catch(showError);
    await this.packet.refresh();
  });

  constructor(readonly entry: Entry<Received>) {
    this.packet = new Loaded(entry.life, (signal) => loadPacket(entry.args.id, signal));
    keepTrue(entry, this.packet.reload);
  }
}
