import { runInAction } from "mobx";
import { fromJson, toInt, toList, toMap, toText } from "../../../base/read";
import { Session } from "../../../base/session/Session";
import type { ChatRoomData } from "../session/ChatRoomData";
import { isDrawing, isSeatEmote, type RoomMessage, toMessage } from "../session/RoomMessage";

/** The public chat of a room. Each line is told once, as the session's event "room.message". */
export class RoomChat {
  readonly #room: ChatRoomData;
  /** The numbers of the last lines: a service may send one twice. */
  readonly #told: number[] = [];

  constructor(room: ChatRoomData) {
    this.#room = room;
  }

  hear(frame: Record<string, unknown>) {
    const message = toMessage(frame);
    if (!message || this.#isTold(message)) return;
    const room = this.#room;
    room.events.emit("room.message", message);
    if (message.type === "notify") runInAction(() => (room.online = toInt(message.extra.online, room.online)));
  }

  #isTold({ messageId }: RoomMessage): boolean {
    if (!messageId) return false; // a drawing
    if (this.#told.includes(messageId)) return true;
    if (this.#told.push(messageId) > 100) this.#told.shift();
    return false;
  }

  /** Completes when the service has taken the line; it then comes back to everybody. */
  async sendMessage(content: string, extra: object = {}) {
    await this.#room.socket.send("sendMessage", { content, extra: JSON.stringify(extra), user: this.#me });
  }

  /** A drawing of the guessing game. */
  async sendGuessImage(image: string) {
    await this.#room.socket.send("sendImage", { extra: { type: "Guess", subType: "image", image }, user: this.#me });
  }

  /** A line that only this client sees. */
  sendLocalMessage(message: string, extra: Record<string, unknown> = {}) {
    if (message) this.#room.events.emit("room.message", { type: "local", message, extra: { type: "local", ...extra } });
  }

  /** What was said before, the oldest first: without drawings and emotes, whose time is over. */
  async getHistoryMessages(): Promise<RoomMessage[]> {
    const lines = toList(await this.#room.socket.send("getHistoryMessages", { rid: `${this.#room.rid}` }));
    return lines
      .map((line) => toMap(fromJson(toText(line))))
      .map((line) => ("content" in line ? toMessage(line) : undefined))
      .filter((line) => line !== undefined && !isDrawing(line) && !isSeatEmote(line)) as RoomMessage[];
  }

  get #me() {
    return { id: `${Session.uid}`, name: Session.name ?? "", portraitUri: Session.icon ?? "" };
  }
}
