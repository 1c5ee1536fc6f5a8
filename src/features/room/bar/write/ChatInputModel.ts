import { makeAutoObservable, observable, runInAction } from "mobx";
import { Session } from "../../../../base/session/Session";
import { mayPaste, readClipboard } from "../../../../device/clipboard";
import { showError } from "../../../../kit/dialogs/Toast";
import { noteBack } from "../../../../toolkit/pressable";
import { runWithPulse } from "../../../../toolkit/runWithPulse";
import type { SafePromise } from "../../../../toolkit/SafePromise";
import type { ChatRoomData } from "../../session/ChatRoomData";
import { ownBadgesIn } from "../ownBadgesIn";

/** Unsent text by account and room. Kept after the visit, for the next time that the field opens. */
const unsent = observable.map<string, string>();

/** Sends chat messages. Text that was not sent returns to the field. */
export class ChatInputModel {
  /** Whether the field has a button to paste text: only for managers, who often send the same text. */
  canPaste = false;
  readonly #place: string;

  constructor(
    readonly room: ChatRoomData,
    readonly close: () => void,
  ) {
    this.#place = `${Session.uid} ${room.rid}`;
    makeAutoObservable(this, { room: false, close: false }, { autoBind: true });
    if (room.purview !== "normal") void mayPaste().then((may) => runInAction(() => (this.canPaste = may)));
  }

  get text() {
    return unsent.get(this.#place) ?? "";
  }

  write(text: string) {
    unsent.set(this.#place, text);
  }

  /** Empties the field at once, and closes it if nothing more is written. Restores text that was not sent. */
  send(): SafePromise;
  async send() {
    const { text, room } = this;
    if (!text) return;
    noteBack(); // counts as going back, so that a quick tap on the bar below the closed field is not ignored
    this.write("");
    const place = { is_guess: 0, position: room.position?.position ?? -1 };
    try {
      const extra = { ...ownBadgesIn(room), ...place, ...room.game?.lineExtra?.() };
      await runWithPulse(() => room.chat.sendMessage(text, extra));
      if (!this.text) this.close();
    } catch (error) {
      this.write(text + this.text);
      showError(error);
    }
  }

  async paste() {
    const copied = await readClipboard();
    if (copied) this.write(copied);
  }
}
