import { runInAction } from "mobx";
import { fromJson, toInt, toList, toObject, toText } from "../../../base/read";
import { isRefusal } from "../../../base/requests/XhrError";
import { Session } from "../../../base/session/Session";
import type { ChatRoomData } from "../session/ChatRoomData";
import { isDrawingMessage, isSeatEmote, type RoomMessage, toMessage } from "../session/RoomMessage";

/** The public chat of a room. Emits each message once, as the room's event "room.message". */
export class RoomChat {
  readonly #room: ChatRoomData;
  /** Ids of the latest messages, because a service may send one twice. */
  readonly #told: bigint[] = [];
  /** The highest known message id, or 0. */
  #newest = 0n;

  constructor(room: ChatRoomData) {
    this.#room = room;
  }

  handleFrame(frame: Record<string, unknown>) {
    const message = toMessage(frame);
    if (!message || this.#isTold(message)) return;
    this.#note(message);
    const room = this.#room;
    room.events.emit("room.message", message);
    if (message.type === "notify") runInAction(() => (room.online = toInt(message.extra.online, room.online)));
  }

  #isTold({ messageId }: RoomMessage): boolean {
    if (!messageId) return false; // drawings have no id
    if (this.#told.includes(messageId)) return true;
    if (this.#told.push(messageId) > 100) this.#told.shift();
    return false;
  }

  #note({ messageId = 0n }: RoomMessage) {
    if (messageId > this.#newest) this.#newest = messageId;
  }

  /** Completes when the service has accepted the message, which then comes back to all visitors. */
  async sendMessage(content: string, extra: object = {}) {
    const { socket } = this.#room;
    const [leaves, last] = [socket.isIn, this.#newest];
    try {
      await socket.send("sendMessage", { content, extra: JSON.stringify(extra), user: this.#me });
    } catch (error) {
      if (isRefusal(error) || !leaves || !(await this.#stands(content, last))) throw error;
    }
  }

  /** Whether the message arrived and only the response was lost, so that the user does not send it twice. */
  async #stands(content: string, last: bigint): Promise<boolean> {
    await this.#room.socket.entered();
    const lines = last ? await this.getHistoryMessages().catch(() => []) : [];
    const isIt = ({ messageId = 0n, message, user }: RoomMessage) =>
      messageId > last && user?.uid === Session.uid && message.trim() === content.trim();
    return lines.some(isIt);
  }

  async sendGuessImage(image: string) {
    await this.#room.socket.send("sendImage", { extra: { type: "Guess", subType: "image", image }, user: this.#me });
  }

  /** Adds a message that only this client sees. */
  sendLocalMessage(message: string, extra: Record<string, unknown> = {}) {
    if (message) this.#room.events.emit("room.message", { type: "local", message, extra: { type: "local", ...extra } });
  }

  /** Earlier messages, the oldest first, without drawings and emotes, whose time is over. */
  async getHistoryMessages(): Promise<RoomMessage[]> {
    const lines = toList(await this.#room.socket.send("getHistoryMessages", { rid: `${this.#room.rid}` }));
    const messages = lines
      .map((line) => toObject(fromJson(toText(line))))
      .flatMap((line) => ("content" in line && toMessage(line)) || []);
    for (const message of messages) this.#note(message);
    return messages.filter((message) => !isDrawingMessage(message) && !isSeatEmote(message));
  }

  get #me() {
    return { id: `${Session.uid}`, name: Session.name ?? "", portraitUri: Session.icon ?? "" };
  }
}
