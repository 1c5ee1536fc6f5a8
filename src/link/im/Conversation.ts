import { conversationTypes } from "../../../wire/im";
import { oneOf, toBool, toInt, toObject, toText } from "../../base/read";
import { parseContent, parseExtra, SendUser } from "./MessageContent";

/** "hi" stands for all strangers' greetings. */
const types = [...conversationTypes, "hi", "other"] as const;

/** What a list shows of a conversation's newest message. */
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
    content: parseContent(content, message, type),
    type: toText(type),
    user: SendUser.fromJson(user),
    extra: parseExtra(extra),
  };
}

type Facts = Pick<Conversation, "sentTime" | "title" | "unreadCount" | "isTop">;

/** One conversation as a list shows it. It never changes: news come as another one, so thousands cost next to nothing. */
export class Conversation {
  readonly key: string;
  /** Of the other person or the group; 0 for what is no number. */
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

  /** Only one that says no target cannot be read. */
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

  /** Read once somebody draws it. */
  get lastMessage() {
    this.#last ??= readLastMessage(this.#sent);
    return this.#last;
  }

  /** Looks the same in a list. */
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
