import { makeAutoObservable, observableRef, runInAction } from "mobx";
import { eventCenter } from "../../base/events";
import { toInt } from "../../base/read";
import { loadCards } from "./cards";
import { Im } from "./Im";
import type { MessageContent } from "./MessageContent";
import type { ConversationType } from "./Rongcloud";

const page = 40;

/**
 * The messages of one conversation, as its chat lists them, kept up with all that happens to them.
 * One that is listed stays the same object: news is written into it, so only its own row is drawn anew.
 */
export class ChatLines {
  /** Oldest first. */
  messages: readonly MessageContent[] = [];
  hasOlder = true;
  #asks = false;

  constructor(
    readonly type: ConversationType,
    readonly targetId: string,
    readonly life: AbortSignal,
  ) {
    makeAutoObservable(this, { type: false, targetId: false, life: false, messages: observableRef }, { autoBind: true });
    const read = (news: Record<string, unknown>) => void this.read(toInt(news.messageId)).catch(reportError);
    for (const name of ["im.message.received", "im.message.sent", "im.message.send.fail", "im.message.recall"] as const)
      eventCenter.addListener(name, (news) => read({ ...news }), life);
    eventCenter.addListener("im.message.send.image.added", (messageId) => read({ messageId }), life);
    eventCenter.addListener("im.message.read.receipt.received", this.markRead, life);
    eventCenter.addListener("MsgExtraChanged", this.takeAnswer, life);
  }

  /** Lists the page before the first message, at first the newest one. Fails when the store does. */
  async older() {
    if (this.#asks || !this.hasOlder) return;
    this.#asks = true;
    try {
      const first = this.messages[0]?.messageId;
      const older = await Im.getHistoryMessages(this.type, this.targetId, first, page);
      await loadCards(older);
      if (this.life.aborted) return;
      this.list(older);
      runInAction(() => (this.hasOlder = older.length > 0));
    } finally {
      this.#asks = false;
    }
  }

  /** Reads a message anew and lists it, if it is of this conversation. */
  async read(messageId: number) {
    const message = await Im.getMessage(messageId);
    if (message.conversationType !== this.type || message.targetId !== this.targetId) return;
    await loadCards([message]);
    if (!this.life.aborted) this.list([message]);
  }

  /** Each finds its place by its id. */
  list(news: readonly MessageContent[]) {
    const messages = [...this.messages];
    for (const message of news) {
      const at = placeOf(message, messages);
      const listed = messages[at];
      if (listed?.messageId === message.messageId) listed.takeOver(message);
      else messages.splice(at, 0, message);
    }
    this.messages = messages;
  }

  remove(ids: readonly number[]) {
    this.messages = this.messages.filter(({ messageId }) => !ids.includes(messageId));
  }

  private markRead({ targetId }: Record<string, unknown>) {
    if (this.type !== "private" || `${targetId}` !== this.targetId) return;
    for (const message of this.messages) if (message.sentStatus === "SENT") message.sentStatus = "READ";
  }

  private takeAnswer({ messageId, extra }: { messageId: number; extra: string }) {
    const listed = this.messages.find((message) => message.messageId === messageId);
    if (listed) listed.inlineExtra = extra;
  }
}

/** Where a message stands or belongs, among thousands. */
function placeOf({ messageId }: MessageContent, messages: readonly MessageContent[]): number {
  let [from, to] = [0, messages.length];
  while (from < to) {
    const middle = (from + to) >> 1;
    if ((messages[middle]?.messageId ?? 0) < messageId) from = middle + 1;
    else to = middle;
  }
  return from;
}
