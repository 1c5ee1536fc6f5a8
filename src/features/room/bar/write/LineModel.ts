import { makeAutoObservable, runInAction } from "mobx";
import { Session } from "../../../../base/session/Session";
import { mayPaste, readClipboard } from "../../../../device/clipboard";
import { Attempt } from "../../../../kit/loading/Attempt";
import type { ChatRoomData } from "../../session/ChatRoomData";
import { badgesOf } from "../badgesOf";

/** By account and room. A touch beside the field closes it, and a lost connection the whole room. */
const unsent = new Map<string, string>();

/** A line on its way into the chat. What was not sent waits in the field. */
export class LineModel {
  text: string;
  /** Managers often write the same: there is something to paste. */
  canPaste = false;
  readonly send: Attempt<[]>;
  readonly #place: string;

  constructor(room: ChatRoomData, close: () => void) {
    this.#place = `${Session.uid} ${room.rid}`;
    this.text = unsent.get(this.#place) ?? "";
    this.send = new Attempt(async () => {
      if (!this.text) return;
      const place = { is_guess: 0, position: room.position?.position ?? -1 };
      await room.chat.sendMessage(this.text, { ...badgesOf(room), ...place, ...room.game?.lineExtra?.() });
      this.write(""); // a second press while the field leaves says nothing twice
      close();
    });
    makeAutoObservable(this, {}, { autoBind: true });
    if (room.purview !== "normal") void mayPaste().then((may) => runInAction(() => (this.canPaste = may)));
  }

  write(text: string) {
    this.text = text;
    unsent.set(this.#place, text);
  }

  async paste() {
    const copied = await readClipboard();
    if (copied) this.write(copied);
  }
}
