/*
 * Keeps what the page of a room shows: the visit, the latest chat lines and the text being
 * written. The constructor enters the room and ties the two lives together, then listens for the
 * history and for new messages until the entry's life ends.
 */
import { action, makeAutoObservable, observableShallow } from "mobx";
import { Attempt } from "../../kit/Attempt";
import type { Entry } from "../../toolkit/PageStack";
import { roomApi } from "./roomApi";
import { ChatRoomData } from "./session/ChatRoomData";
import type { MessageContent } from "./session/MessageContent";
import type { RoomPosition } from "./session/records";

const kept = 50;

/** A room as its page shows it. The page closes with the visit, and ends it when it closes. */
export class RoomModel {
  readonly room: ChatRoomData;
  readonly lines: MessageContent[] = [];
  text = "";
  readonly send = new Attempt(() => this.#send());

  constructor(entry: Entry<{ rid: number }>) {
    this.room = ChatRoomData.enter(entry.args.rid);
    makeAutoObservable(this, { room: false, send: false, lines: observableShallow }, { autoBind: true });
    // The signal drops this listener with the page, so a visit that ends later does not close an
    // entry that is already gone.
    this.room.life.addEventListener("abort", () => entry.close(), { signal: entry.life });
    entry.life.addEventListener("abort", () => this.room.dispose(), { once: true });
    this.room.events.addListener("room.joined", this.#loadHistory, entry.life);
    this.room.events.addListener("room.message", this.#add, entry.life);
  }

  #loadHistory = async () => {
    // A failed request counts as an empty history.
    const lines = await this.room.chat.getHistoryMessages().catch(() => []);
    // Replaces the lines instead of adding to them, so a second "room.joined" does not repeat
    // them. Code after an `await` runs outside the action, hence the wrapper.
    action(() => this.lines.splice(0, this.lines.length, ...lines.slice(-kept)))();
  };

  #add = action((line: MessageContent) => {
    this.lines.push(line);
    if (this.lines.length > kept) this.lines.shift();
  });

  write(text: string) {
    this.text = text;
  }

  async #send() {
    const { text } = this;
    if (!text.trim()) return;
    // If sending fails, the text stays in the field for another try.
    await this.room.chat.sendMessage(text);
    this.write("");
  }

  /**
   * A tap on the user's own seat leaves it and a tap on a free one, with uid 0, takes it. A seat
   * with somebody else on it does nothing.
   */
  async tapSeat({ uid, position }: RoomPosition) {
    const { rid, position: mine } = this.room;
    if (mine?.position === position) await roomApi.leavelMic(rid);
    else if (!uid) await roomApi.joinMic(rid, position);
  }
}
