/*
 * Holds the latest messages of a room for display, at most fifty. The history replaces the list
 * when the room is joined, and each new message goes to its end.
 */
import { action, makeAutoObservable, observableShallow } from "mobx";
import type { ChatRoomData } from "../session/ChatRoomData";
import type { MessageContent } from "../session/MessageContent";

const kept = 50;

/** The public lines as the room's page shows them: what was said before, then what comes. */
export class ChatModel {
  readonly lines: MessageContent[] = [];

  constructor(
    readonly room: ChatRoomData,
    life: AbortSignal,
  ) {
    makeAutoObservable(this, { room: false, lines: observableShallow });
    room.events.addListener("room.joined", this.#loadHistory, life);
    room.events.addListener("room.message", this.#add, life);
  }

  #loadHistory = async () => {
    const lines = await this.room.chat.getHistoryMessages().catch(() => []);
    // What follows an `await` is no longer inside an action, so the change needs its own.
    action(() => this.lines.splice(0, this.lines.length, ...lines.slice(-kept)))();
  };

  #add = action((line: MessageContent) => {
    this.lines.push(line);
    // The 51st line pushes out the oldest.
    if (this.lines.length > kept) this.lines.shift();
  });
}
