import { action, makeObservable, observableRef } from "mobx";
import { type ConversationType, contentTypes, conversationTypes } from "../../../wire/im";
import { fromJson, oneOf, toInt, toObject, toText } from "../../base/read";
import { R } from "./R";

/** Converts a value to text as the native side does. `senderId` relies on "null" for missing ones. */
const textForm = (value: unknown) => toText(typeof value === "object" && value ? JSON.stringify(value) : `${value ?? null}`);

// named as on the native side
const sentStates = ["SENDING", "SENT", "READ", "FAILED", "RECEIVED"] as const;
const directions = ["SEND", "RECEIVE"] as const;

export class SendUser {
  constructor(
    readonly id: string,
    readonly name: string,
    readonly portraitUri: string,
  ) {}

  /** Reads a sender; undefined without an id. */
  static fromJson(value: unknown): SendUser | undefined {
    const user = toObject(value);
    return "id" in user ? new SendUser(textForm(user.id), textForm(user.name), textForm(user.portraitUri)) : undefined;
  }

  toMap() {
    return { id: this.id, name: this.name, portraitUri: this.portraitUri };
  }
}

/** Whether a message is a notice about a change, not one that a user wrote. */
export const isNotice = ({ content }: Record<string, unknown>) => oneOf(contentTypes, toObject(content).type) === "info";

/** The text that lists show for a message. */
export function messagePreviewText(content: unknown, message: unknown, type: unknown): string {
  const known = oneOf(contentTypes, type);
  if (known === "text" || known === "info") return toText(content ?? message);
  return R.string(`line_${known ?? "unknown"}`);
}

/** Parses `extra`, the app's own data in a message. Any user may have written it, so only an object counts. */
export const parseExtra = (value: unknown) => toObject(typeof value === "string" ? fromJson(value) : value);

function parseExtraString(value: unknown): string | undefined {
  if (typeof value === "string") return value;
  return typeof value === "object" && value && !Array.isArray(value) ? JSON.stringify(value) : undefined;
}

type Draft = Partial<Pick<MessageContent, "type" | "user" | "content" | "extra" | "sentStatus" | "sentTime">>;

/** A message that was read, or is about to be sent. All lists share it, and views observe it. */
export class MessageContent {
  type: string | undefined;
  user: SendUser | undefined;
  /** JSON that is sent with the message. Its `type` names the app's own kind of message. */
  extra: string | undefined;
  /** A text that is stored with the message on this device only. */
  inlineExtra: string | undefined;
  content: string | undefined;
  /** The time that is shown above the message. Undefined if the chat shows none there. */
  displayTime: string | undefined;
  sentStatus: (typeof sentStates)[number] | undefined;
  messageId = 0;
  sentTime = 0;
  receivedTime = 0;
  senderUserId = "";
  rawSenderId = "";
  duration = 0;
  objectName = "";
  conversationType: ConversationType | undefined;
  targetId = "";
  messageDirection: (typeof directions)[number] | undefined;
  thumb = "";
  imageUrl = "";
  uri = "";
  audioData = "";
  messageUId = "";
  /** Whether this account had seen the message before it came to this device. */
  isPast = false;

  constructor(draft: Draft = {}) {
    Object.assign(this, draft);
    const ref = observableRef;
    makeObservable(this, {
      type: ref,
      extra: ref,
      inlineExtra: ref,
      content: ref,
      displayTime: ref,
      sentStatus: ref,
      takeOver: action,
    });
  }

  get senderId() {
    return this.rawSenderId === "null" ? this.senderUserId : this.rawSenderId;
  }

  /** Reads a message. Throws only if it has no id. */
  static fromJson(value: unknown): MessageContent {
    const map = toObject(value);
    const body = toObject(map.content);
    const messageId = toInt(map.messageId);
    if (messageId <= 0) throw new Error("A message without an id");
    return Object.assign(
      new MessageContent({
        type: typeof body.type === "string" ? body.type : undefined,
        user: SendUser.fromJson(body.user),
        extra: parseExtraString(body.extra),
        content: messagePreviewText(body.content, body.message, body.type),
        sentStatus: oneOf(sentStates, map.sentStatus),
      }),
      {
        messageId,
        inlineExtra: map.extra == null ? undefined : textForm(map.extra),
        sentTime: toInt(map.sentTime),
        receivedTime: toInt(map.receivedTime),
        senderUserId: textForm(map.senderUserId),
        rawSenderId: textForm(map.senderId),
        duration: toInt(body.duration),
        objectName: textForm(map.objectName),
        conversationType: oneOf(conversationTypes, map.conversationType),
        targetId: textForm(map.targetId),
        messageDirection: oneOf(directions, map.messageDirection),
        thumb: toText(body.thumb),
        imageUrl: toText(body.imageUrl),
        uri: toText(body.uri),
        audioData: toText(body.audioData),
        messageUId: toText(map.messageUId),
        isPast: map.isPast === true,
      },
    );
  }

  /** Takes over a newer version of the message. Keeps the time above it, and an answer that is being stored. */
  takeOver({ displayTime: _, inlineExtra = this.inlineExtra, ...news }: MessageContent) {
    Object.assign(this, news, { inlineExtra });
  }

  /** The message as the native side sends or stores it. */
  toMessage() {
    const { type = null, content = null, extra, user } = this;
    return { type, content, ...(extra !== undefined && { extra }), ...(user && { user: user.toMap() }) };
  }
}
