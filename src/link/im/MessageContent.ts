import { action, makeObservable, observableRef } from "mobx";
import { type ConversationType, contentTypes, conversationTypes } from "../../../wire/im";
import { fromJson, oneOf, toInt, toObject, toText } from "../../base/read";
import { R } from "./R";

/** The native side names what is missing so, and screens compare with it. */
const textForm = (value: unknown) => toText(typeof value === "object" && value ? JSON.stringify(value) : `${value ?? null}`);

// as the native side has them
const sentStates = ["SENDING", "SENT", "READ", "FAILED", "RECEIVED"] as const;
const directions = ["SEND", "RECEIVE"] as const;

/** Who wrote a message. */
export class SendUser {
  constructor(
    readonly id: string,
    readonly name: string,
    readonly portraitUri: string,
  ) {}

  /** Nobody, when it says no id. */
  static fromJson(value: unknown): SendUser | undefined {
    const user = toObject(value);
    return "id" in user ? new SendUser(textForm(user.id), textForm(user.name), textForm(user.portraitUri)) : undefined;
  }

  toMap() {
    return { id: this.id, name: this.name, portraitUri: this.portraitUri };
  }
}

/** It tells of a change, and is nobody's words. */
export const isNotice = ({ content }: Record<string, unknown>) => oneOf(contentTypes, toObject(content).type) === "info";

/** The line that stands for a message. */
export function parseContent(content: unknown, message: unknown, type: unknown): string {
  const known = oneOf(contentTypes, type);
  if (known === "text" || known === "info") return toText(content ?? message);
  return R.string(`line_${known ?? "unknown"}`);
}

/** The app's own part of a message. Anybody may have written it: what is no map counts as empty. */
export const parseExtra = (value: unknown) => toObject(typeof value === "string" ? fromJson(value) : value);

function parseExtraString(value: unknown): string | undefined {
  if (typeof value === "string") return value;
  return typeof value === "object" && value && !Array.isArray(value) ? JSON.stringify(value) : undefined;
}

type Draft = Partial<Pick<MessageContent, "type" | "user" | "content" | "extra" | "sentStatus" | "sentTime">>;

/** A message, read or about to be sent. Every list shares it, and whoever draws it sees it change. */
export class MessageContent {
  type: string | undefined;
  user: SendUser | undefined;
  /** JSON text that travels with the message; its `type` names the app's own kind. */
  extra: string | undefined;
  /** A text that only this device keeps with the message. */
  inlineExtra: string | undefined;
  content: string | undefined;
  /** The time over the message, where the chat wants one. */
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
  /** This account had seen it before it came to this device. */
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

  /** Only a message without an id of its own cannot be read. */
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
        content: parseContent(body.content, body.message, body.type),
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

  /** Becomes the newer reading of the same message. What the chat wrote over it stays, and an answer that is still being stored. */
  takeOver({ displayTime: _, inlineExtra = this.inlineExtra, ...news }: MessageContent) {
    Object.assign(this, news, { inlineExtra });
  }

  /** What the native side sends or stores. */
  toMessage() {
    const { type = null, content = null, extra, user } = this;
    return { type, content, ...(extra !== undefined && { extra }), ...(user && { user: user.toMap() }) };
  }
}
