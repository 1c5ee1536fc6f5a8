import { makeAutoObservable } from "mobx";
import { Session } from "../../../base/session/Session";
import { showError } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { keepFresh } from "../../../kit/loading/keepFresh";
import { Query } from "../../../kit/loading/Query";
import { saveMessageAnswer } from "../../../link/im/saveMessageAnswer";
import { type Entry, preloadScreen } from "../../../toolkit/PageStack";
import { type EnvelopeGiver, loadEnvelope, openEnvelope } from "../envelopesApi";
import type { ReceivedEnvelope } from "../register";

type Envelope = Awaited<ReturnType<typeof loadEnvelope>>;

/** A red envelope that a family shares. */
export class SharedEnvelope {
  readonly envelope: Query<Envelope>;
  readonly take = new AsyncAction(async () => {
    const { value } = this.envelope;
    if (!value) return;
    try {
      await openEnvelope(value.message);
      this.#show(value.giver);
    } catch (error) {
      showError(error);
      await this.envelope.reload(); // other members may have taken the last share
    }
  });

  constructor(readonly entry: Entry<ReceivedEnvelope>) {
    preloadScreen("/packageOpened"); // preloaded, so that the user sees his money without delay
    this.envelope = new Query(entry.life, async (signal) => {
      const envelope = await loadEnvelope(entry.args.id, signal);
      if (envelope.display === "result") this.#show(envelope.giver); // the user has opened it on another phone
      return envelope;
    });
    keepFresh(entry, this.envelope.reload);
    makeAutoObservable(this, { entry: false, envelope: false, take: false }, { autoBind: true });
  }

  /** Whether the user can open the list of shares. The sender always can. */
  get maySeeShares() {
    const { value } = this.envelope;
    return !!value && (value.display === "no" || value.giver.uid === Session.uid);
  }

  seeShares() {
    const { value } = this.envelope;
    if (value) this.#open(value.giver);
  }

  /** Opens the list of shares. Also marks the message, so that its next tap opens the list directly. */
  #show(giver: EnvelopeGiver) {
    this.#open(giver);
    saveMessageAnswer(this.entry.args.messageId, { display: "result" }).catch(reportError);
  }

  /** Replaces this dialog by the list, so that the back key leads to the conversation. */
  #open(giver: EnvelopeGiver) {
    const { entry } = this;
    if (!entry.ended) entry.stack.open("/packageOpened", { id: entry.args.id, giver }, [entry as Entry]);
  }
}
