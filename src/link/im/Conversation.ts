import { makeAutoObservable, observableRef } from "mobx";
import { toBool, toInt, toMap, toText } from "../../base/read";
import { parseContent, parseExtra, SendUser } from "./MessageContent";

/** What a list shows of a conversation's newest message. */
export interface ConversationLastMessage {
  content: string;
  type: string;
  user: SendUser | undefined;
  extra: Record<string, unknown>;
}

function readLastMessage(value: unknown): ConversationLastMessage | undefined {
  if (value == null) return undefined;
  const { content, message, type, user, extra } = toMap(value);
  return {
    content: parseContent(content, message, type),
    type: toText(type),
    user: SendUser.fromJson(user),
    extra: parseExtra(extra),
  };
}

/** One conversation as a list shows it. */
export class Conversation {
  lastMessage: ConversationLastMessage | undefined;
  sentTime = 0;
  title = "";
  unreadCount = 0;
  isTop = false;

  constructor(
    /** "private", "group", and what a list makes for itself. */
    readonly type: string,
    readonly targetId: string,
  ) {
    makeAutoObservable(this, { type: false, targetId: false, lastMessage: observableRef });
  }

  /** Only one that says no target cannot be read. */
  static fromJson(value: unknown): Conversation {
    const map = toMap(value);
    const targetId = toText(map.targetId);
    if (!targetId) throw new Error("A conversation without a target");
    const conversation = new Conversation(toText(map.type), targetId);
    conversation.copyFrom({
      lastMessage: readLastMessage(map.lastMessage),
      sentTime: toInt(map.sentTime),
      title: toText(map.title),
      unreadCount: toInt(map.unreadCount),
      isTop: toBool(map.isTop),
    });
    return conversation;
  }

  get key() {
    return `${this.type}.${this.targetId}`;
  }

  copyFrom({
    lastMessage,
    sentTime,
    title,
    unreadCount,
    isTop,
  }: Pick<Conversation, "lastMessage" | "sentTime" | "title" | "unreadCount" | "isTop">) {
    Object.assign(this, { lastMessage, sentTime, title, unreadCount, isTop });
  }
}
