import { makeAutoObservable, observableRef, reaction, runInAction } from "mobx";
import type { ConversationType } from "../../../wire/im";
import { eventCenter } from "../../base/events";
import { toInt, toText } from "../../base/read";
import { extraOf, loadCards } from "./cards";
import { Im } from "./Im";
import type { MessageContent } from "./MessageContent";
import { messageSync } from "./messageSync";

const page = 40;

/**
 * The messages of one conversation, kept up to date for its chat. A listed message is updated in place, so that only its own
 * row is drawn again.
 */
export class ChatLines {
  /** Oldest first. */
  messages: readonly MessageContent[] = [];
  /** Whether older messages may exist. True as long as a new device may still receive its first ones. */
  hasOlder = true;
  #asks = false;
  readonly #listed = new Map<number, MessageContent>();
  readonly #removed = new Set<number>();
  /** The first message id for each `uuid`: the service may deliver a message twice, under two ids. */
  readonly #names = new Map<string, number>();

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
    eventCenter.addListener("im.past.received", () => void this.lookForOlder().catch(reportError), life);
    eventCenter.addListener("im.conn.changed", (status) => status === "connected" && this.catchUp().catch(reportError), life);
    const look = () => void this.older().catch(reportError);
    reaction(() => messageSync.isUpToDate, look, { signal: life });
  }

  /** Lists the page before the first message, or the newest page at first. Rejects if the store fails. */
  async older() {
    if (this.#asks || !this.hasOlder) return;
    this.#asks = true;
    let isLate = false;
    try {
      const first = this.messages[0]?.messageId;
      const older = await withCards(() => Im.getHistoryMessages(this.type, this.targetId, first, page));
      if (this.life.aborted) return;
      isLate = this.messages[0]?.messageId !== first;
      this.list(older);
      const mayCome = !this.messages.length && !messageSync.isUpToDate;
      runInAction(() => (this.hasOlder = older.length > 0 || mayCome));
    } finally {
      this.#asks = false;
    }
    if (isLate) await this.older(); // the first message changed while this loaded, and the call for older ones was ignored
  }

  /** Checks whether there are older messages by now: on a new device they arrive page by page. */
  private async lookForOlder() {
    const [older] = await Im.getHistoryMessages(this.type, this.targetId, this.messages[0]?.messageId, 1);
    if (older) runInAction(() => (this.hasOlder = true));
  }

  /**
   * Lists what arrived while the device was offline, for which there are no single events. Reads back to the first listed
   * message, as there may be gaps between the listed ones.
   */
  private async catchUp() {
    const first = this.messages[0];
    let news = await withCards(() => this.#readBack());
    if (this.messages[0] !== first) news = await withCards(() => this.#readBack()); // the first message changed while this loaded
    if (this.life.aborted) return;
    this.list(news);
    runInAction(() => (this.hasOlder = news.length > 0));
  }

  async #readBack() {
    const first = this.messages[0];
    const news: MessageContent[] = [];
    let read: MessageContent[];
    do {
      read = await Im.getHistoryMessages(this.type, this.targetId, news.at(-1)?.messageId, news.length ? 10 * page : page);
      news.push(...read);
    } while (first && read.length && !this.life.aborted && isBefore(first, read.at(-1) as MessageContent));
    return news;
  }

  /** Reads a message again, and lists it if it belongs to this conversation. */
  async read(messageId: number) {
    const isHere = ({ conversationType, targetId }: MessageContent) =>
      conversationType === this.type && targetId === this.targetId;
    let message: MessageContent | undefined;
    try {
      [message] = await withCards(async () => [await Im.getMessage(messageId)].filter(isHere));
    } catch (error) {
      if (!this.#removed.has(messageId)) throw error;
    }
    if (!message || this.#removed.has(messageId) || this.life.aborted) return; // a message may be deleted while it is read
    const first = this.messages[0];
    const isFar = this.hasOlder && first && isBefore(message, first);
    // older messages are listed with their page, or else some between would be missing
    if (!isFar || this.#listed.has(messageId)) this.list([message]);
  }

  /** Adds or updates messages, sorted by time. A sent message gets the service's time when it has arrived. */
  list(news: readonly MessageContent[]) {
    const messages = [...this.messages];
    for (const message of news) {
      const listed = this.#listed.get(message.messageId);
      if (listed) {
        const stays = listed.sentTime === message.sentTime;
        if (!stays) messages.splice(messages.lastIndexOf(listed), 1);
        listed.takeOver(message);
        if (stays) continue;
      } else if (this.#isTwin(message)) continue;
      this.#listed.set(message.messageId, listed ?? message);
      messages.splice(placeOf(message, messages), 0, listed ?? message);
    }
    this.messages = messages;
  }

  #isTwin(message: MessageContent) {
    const { messageId, extra } = message;
    const name = extra?.includes('"uuid"') && toText(extraOf(message).uuid);
    if (!name) return false;
    if (!this.#names.has(name)) this.#names.set(name, messageId);
    return this.#names.get(name) !== messageId;
  }

  remove(ids: readonly number[]) {
    for (const id of ids) {
      this.#listed.delete(id);
      this.#removed.add(id);
    }
    for (const [name, id] of this.#names) if (ids.includes(id)) this.#names.delete(name);
    this.messages = this.messages.filter(({ messageId }) => !ids.includes(messageId));
  }

  private markRead({ targetId }: Record<string, unknown>) {
    if (this.type !== "private" || `${targetId}` !== this.targetId) return;
    for (const message of this.messages) if (message.sentStatus === "SENT") message.sentStatus = "READ";
  }

  private takeAnswer({ messageId, extra }: { messageId: number; extra: string }) {
    const listed = this.#listed.get(messageId);
    if (listed) listed.inlineExtra = extra;
  }
}

/** Reads messages and loads the code of their cards. Reads them again if that took time, as they may have changed. */
async function withCards(read: () => Promise<MessageContent[]>) {
  const messages = await read();
  return (await loadCards(messages)) ? read() : messages;
}

const isBefore = (one: MessageContent, other: MessageContent) =>
  (one.sentTime - other.sentTime || one.messageId - other.messageId) < 0;

/** Finds a message's index by binary search, as there may be thousands. */
function placeOf(message: MessageContent, messages: readonly MessageContent[]): number {
  let [from, to] = [0, messages.length];
  while (from < to) {
    const middle = (from + to) >> 1;
    if (isBefore(messages[middle] as MessageContent, message)) from = middle + 1;
    else to = middle;
  }
  return from;
}
