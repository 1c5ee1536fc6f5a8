import { conversationTypes } from "../../../wire/im";
import { oneOf, toBool, toInt, toObject, toText } from "../../base/read";
import { messagePreviewText, parseExtra, SendUser } from "./MessageContent";

/** "hi": the greetings of all strangers together. */
const types = [...conversationTypes, "hi", "other"] as const;

/** The newest message of a conversation, as lists show it. */
interface ConversationLastMessage {
  content: string;
  type: string;
  user: SendUser | undefined;
  extra: Record<string, unknown>;
}

function readLastMessage(value: unknown): ConversationLastMessage | undefined {
  if (value == null) return undefined;
  const { content, message, type, user, extra } = toObject(value);
  return {
    content: messagePreviewText(content, message, type),
    type: toText(type),
    user: SendUser.fromJson(user),
    extra: parseExtra(extra),
  };
}

type Facts = Pick<Conversation, "sentTime" | "title" | "unreadCount" | "isTop">;

/** A conversation in a list. Immutable, as observable fields would be slow for thousands of them. */
export class Conversation {
  readonly key: string;
  /** The id of the other user or the group; 0 if it is not a number. */
  readonly uid: number;
  readonly sentTime: number;
  readonly title: string;
  readonly unreadCount: number;
  readonly isTop: boolean;
  readonly #sent: unknown;
  #last: ConversationLastMessage | undefined;

  constructor(
    readonly type: (typeof types)[number],
    readonly targetId: string,
    { sentTime, title, unreadCount, isTop }: Facts,
    lastMessage: unknown,
  ) {
    this.key = `${type}.${targetId}`;
    this.uid = toInt(targetId);
    this.sentTime = sentTime;
    this.title = title;
    this.unreadCount = unreadCount;
    this.isTop = isTop;
    this.#sent = lastMessage;
  }

  /** Reads a conversation. Throws only if it has no target. */
  static fromJson(value: unknown): Conversation {
    const map = toObject(value);
    const targetId = toText(map.targetId);
    if (!targetId) throw new Error("A conversation without a target");
    const facts = {
      sentTime: toInt(map.sentTime),
      title: toText(map.title),
      unreadCount: toInt(map.unreadCount),
      isTop: toBool(map.isTop),
    };
    return new Conversation(oneOf(types, map.type, "other"), targetId, facts, map.lastMessage);
  }

  /** The newest message. Parsed when it is first drawn. */
  get lastMessage() {
    this.#last ??= readLastMessage(this.#sent);
    return this.#last;
  }

  /** Whether both look the same in a list. */
  isLike(other: Conversation): boolean {
    const [one, two] = [toObject(this.#sent), toObject(other.#sent)];
    return (
      this.sentTime === other.sentTime &&
      this.unreadCount === other.unreadCount &&
      this.isTop === other.isTop &&
      this.title === other.title &&
      one.type === two.type &&
      one.content === two.content
    );
  }
}
