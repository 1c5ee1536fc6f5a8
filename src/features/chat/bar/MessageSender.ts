/*
 * Turns what the bar produces into messages and hands them to `Im`. Each kind of message takes the
 * same path: `#sign` checks the login and adds the sender, `Im` sends, and `#list` waits for the
 * id and has the conversation read that message. Emotes and places go through `text` with an
 * `extra` object, while photos and voice clips have calls of their own. Failures reach the caller
 * as rejected promises; nothing is caught here.
 */
import type { EmoteExtra } from "../../../../wire/cards";
import { loginLife } from "../../../base/session/loginLife";
import type { ChatLines } from "../../../link/im/ChatLines";
import { Im } from "../../../link/im/Im";
import { ownSender } from "../../../link/im/invitationsApi";
import { MessageContent } from "../../../link/im/MessageContent";
import { rollEmoteKey } from "../emotes/rollEmoteKey";
import type { EmoteItem } from "../emotes/tables";
import { R } from "../R";
import { measureSentPhoto } from "./measureSentPhoto";

export interface RecordedVoice {
  base64: string;
  duration: number;
  uri: string;
}

/** Sends messages into one conversation. Each appears there as soon as it has an id, even without a connection. */
export class MessageSender {
  /**
   * Taken once, at construction. Fetched anew for each message, it would belong to the next
   * account and the check in `#sign` would pass.
   */
  readonly #login = loginLife();

  constructor(readonly lines: ChatLines) {}

  /** Adds the sender. Throws after a logout, or else the next user of this phone would send the message. */
  #sign(draft: Pick<MessageContent, "type"> & Partial<Pick<MessageContent, "content" | "extra">>) {
    this.#login.throwIfAborted();
    return new MessageContent({ ...draft, user: ownSender() });
  }

  /**
   * `extra` travels as a JSON string, and its key is left out entirely if there is none.
   */
  async text(content: string, extra?: object, type = "text") {
    const { type: conversation, targetId } = this.lines;
    const message = this.#sign({ type, content, ...(extra && { extra: JSON.stringify(extra) }) });
    return this.#list(Im.sendMessage(conversation, targetId, message));
  }

  /**
   * A custom emote is sent by its source with a fixed size of 200 by 200. For the others the key
   * is rolled before sending, so the message itself carries the result. The bracketed word is the
   * plain text content.
   */
  emote({ key, source, width, height }: EmoteItem) {
    const isOwn = key === "custom";
    const extra: EmoteExtra = isOwn
      ? { icon: source, width: 200, height: 200, type: "custom" }
      : { icon: rollEmoteKey(key), width, height, type: "emoji" };
    return this.text(`[${R.string("chat_emoji")}]`, extra);
  }

  /** `location`: as the map page returns it, longitude first. */
  place(location: string, poi: string) {
    // "113.9,22.5" gives lng "113.9" and lat "22.5". Without a comma, lat is an empty string.
    const [lng = "", lat = ""] = location.split(",");
    return this.text(`[${R.string("chat_location")}]`, { lat, lng, poi }, "map");
  }

  async photo(file: File) {
    // The measuring is awaited before `#sign` runs, so a logout in the meantime still stops the
    // photo.
    const message = this.#sign({ type: "image", extra: JSON.stringify(await measureSentPhoto(file)) });
    const { type, targetId } = this.lines;
    return this.#list(Im.sendImageMessage(type, targetId, message, file));
  }

  async voice({ base64, duration, uri }: RecordedVoice) {
    const { type, targetId } = this.lines;
    const message = this.#sign({ type: "voice" });
    const push = R.string("chat_friend_send_a_voice");
    return this.#list(Im.sendVoiceMessage(type, targetId, message, base64, duration, uri, push));
  }

  /**
   * The sending has already begun when this is called. If it fails, `read` is not reached and the
   * error goes on to the caller.
   */
  #list = async (sent: Promise<number>) => this.lines.read(await sent);
}
