import type { Entry } from "../../../toolkit/PageStack";
import { ChatModel } from "../chat/ChatModel";
import { ChatRoomData } from "../session/ChatRoomData";

/** A room as its page shows it. The page closes with the visit, and ends it when it closes. */
export class RoomModel {
  readonly room: ChatRoomData;
  readonly chat: ChatModel;

  constructor(entry: Entry<{ rid: number }>) {
    this.room = ChatRoomData.enter(entry.args.rid);
    this.chat = new ChatModel(this.room, entry.life);
    this.room.life.addEventListener("abort", () => entry.close(), { signal: entry.life });
    entry.life.addEventListener("abort", () => this.room.dispose(), { once: true });
  }
}
