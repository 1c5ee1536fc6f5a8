import { makeAutoObservable, observable, runInAction } from "mobx";
import { Session } from "../../../../base/session/Session";
import { mayPaste, readClipboard } from "../../../../device/clipboard";
import { showError } from "../../../../kit/dialogs/Toast";
import { noteBack } from "../../../../toolkit/pressable";
import type { SafePromise } from "../../../../toolkit/SafePromise";
import { showWaiting } from "../../../../toolkit/showWaiting";
import type { ChatRoomData } from "../../session/ChatRoomData";
import { ownBadgesIn } from "../ownBadgesIn";

/** By account and room. A touch beside the field closes it, and a lost connection the whole room: the next field shows what comes back. */
const unsent = observable.map<string, string>();

/** A line on its way into the chat. What was not sent waits in the field. */
export class LineModel {
  /** Managers often write the same: there is something to paste. */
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

  /** The field is empty at once, for the next line, and leaves when nothing more is written. A line that was not sent comes back. */
  send(): SafePromise;
  async send() {
    const { text, room } = this;
    if (!text) return;
    this.write("");
    const place = { is_guess: 0, position: room.position?.position ?? -1 };
    try {
      const extra = { ...ownBadgesIn(room), ...place, ...room.game?.lineExtra?.() };
      await showWaiting(() => room.chat.sendMessage(text, extra));
      if (this.text) return;
      noteBack(); // the next tap is meant for the bar below
      this.close();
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
