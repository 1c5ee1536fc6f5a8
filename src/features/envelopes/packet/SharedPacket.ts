import { makeAutoObservable } from "mobx";
import { Session } from "../../../base/session/Session";
import { showError } from "../../../kit/dialogs/Toast";
import { Attempt } from "../../../kit/loading/Attempt";
import { keepTrue } from "../../../kit/loading/keepTrue";
import { Loaded } from "../../../kit/loading/Loaded";
import { keepAnswer } from "../../../link/im/keepAnswer";
import { type Entry, prepareScreen } from "../../../toolkit/PageStack";
import { type Giver, loadEnvelope, openEnvelope } from "../envelopesApi";
import type { Received } from "../register";

type Envelope = Awaited<ReturnType<typeof loadEnvelope>>;

/** A red envelope that a family shares. */
export class SharedPacket {
  readonly envelope: Loaded<Envelope>;
  readonly take = new Attempt(async () => {
    const { value } = this.envelope;
    if (!value) return;
    try {
      await openEnvelope(value.message);
      this.#show(value.giver);
    } catch (error) {
      showError(error);
      await this.envelope.reload(); // others may have been quicker
    }
  });

  constructor(readonly entry: Entry<Received>) {
    prepareScreen("/packageOpened"); // nobody waits between the answer and his money
    this.envelope = new Loaded(entry.life, async (signal) => {
      const envelope = await loadEnvelope(entry.args.id, signal);
      if (envelope.display === "result") this.#show(envelope.giver); // opened on another phone
      return envelope;
    });
    keepTrue(entry, this.envelope.reload);
    makeAutoObservable(this, { entry: false, envelope: false, take: false }, { autoBind: true });
  }

  /** Who gave it may always look who has it. */
  get maySeeShares() {
    const { value } = this.envelope;
    return !!value && (value.display === "no" || value.giver.uid === Session.uid);
  }

  seeShares() {
    const { value } = this.envelope;
    if (value) this.#open(value.giver);
  }

  /** From now on its line leads there at once. */
  #show(giver: Giver) {
    this.#open(giver);
    keepAnswer(this.entry.args.messageId, { display: "result" }).catch(reportError);
  }

  /** Back leads to the conversation. */
  #open(giver: Giver) {
    const { entry } = this;
    if (!entry.ended) entry.stack.open("/packageOpened", { id: entry.args.id, giver }, [entry as Entry]);
  }
}
