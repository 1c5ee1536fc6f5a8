import type { Database, SqlValue } from "@sqlite.org/sqlite-wasm";
import type { ConversationType } from "../../../wire/im";
import type { Statements } from "../database/Statements";
import { shownContent } from "./shownContent";

export interface ConversationKey {
  type: ConversationType;
  targetId: string;
}

/** The changes to a conversation that come with a new message. */
export interface ConversationChange {
  title?: string | undefined;
  /** The number of the message's entry in the service's log. */
  seq?: number;
  /** The user has seen the message on another device. */
  isSeen?: boolean;
  unread?: number;
  /** The message is older than all others on this device, so it does not bring back a removed conversation. */
  isOld?: boolean;
}

/** How far the user has read a conversation. */
interface Seen {
  id: number;
  conversationType: ConversationType;
  targetId: string;
  upTo: number;
  receipt: number;
}

/** The conversations on this device. Each belongs to one account. */
export class Conversations {
  /** The account in use, and the service's address. */
  readonly #account: { readonly owner: number; readonly address: string };
  readonly #db: Database;
  readonly #statements: Statements;

  constructor(account: { readonly owner: number; readonly address: string }, db: Database, statements: Statements) {
    this.#account = account;
    this.#db = db;
    this.#statements = statements;
  }

  #value = (sql: string, ...bind: SqlValue[]) => this.#statements.value(sql, bind);

  /** Finds the id of a conversation. Creates a new one if needed. */
  idOf({ type, targetId }: ConversationKey): number {
    const key = [this.#account.owner, type, targetId] as const;
    const find = () => this.#value("select id from conversation where (owner, type, target) = (?, ?, ?)", ...key);
    const known = find();
    if (known !== undefined) return Number(known);
    this.#statements.change("insert into conversation (owner, type, target) values (?, ?, ?)", [...key]);
    return Number(find());
  }

  /** Changes a conversation, which may be new. Returns whether it did. */
  change(place: ConversationKey, change: string, ...values: SqlValue[]): boolean {
    return this.#statements.change(`update conversation set ${change} where id = ?`, [...values, this.idOf(place)]) > 0;
  }

  /** Updates a conversation for a new message. One that was already seen here does not count as unread. */
  grow(id: number, sent: number, { title, seq = 0, isSeen = false, unread = 0, isOld = false }: ConversationChange) {
    this.#statements.change(
      `update conversation set sent = max(sent, ?2), hidden = hidden and ?3, title = coalesce(nullif(?4, ''), title),
      unread = unread + iif(?5 > seen, ?6, 0), seen = max(seen, iif(?7, ?5, 0)) where id = ?1`,
      [id, sent, Number(isOld), title ?? null, seq, unread, Number(isSeen)],
    );
  }

  /**
   * A page of conversations: pinned ones first, then the newest. `before`: only unpinned ones from before this time. `count` 0:
   * all.
   */
  page(count: number, before: number) {
    return this.#db
      .selectObjects(
        `select c.*, content from (
          select * from conversation where owner = ? and not hidden and sent > 0 ${before > 0 ? "and not top and sent < ?" : "and ? = 0"}
          order by top desc, sent desc limit ?
        ) c
        left join message on message.id = (select id from message where conversation = c.id order by sent desc, id desc limit 1)
        order by top desc, c.sent desc`,
        [this.#account.owner, Math.max(0, before), count > 0 ? count : -1],
      )
      .map((row) => ({
        type: row.type,
        targetId: row.target,
        title: row.title,
        sentTime: row.sent,
        unreadCount: row.unread,
        isTop: row.top === 1,
        lastMessage: row.content === null ? undefined : shownContent(row.content, this.#account.address),
      }));
  }

  get unread() {
    return Number(this.#value("select total(unread) from conversation where owner = ?", this.#account.owner));
  }

  setTop = (place: ConversationKey, on: boolean) => this.change(place, "top = ?", on ? 1 : 0);
  setMuted = (place: ConversationKey, on: boolean) => this.change(place, "muted = ?", on ? 1 : 0);
  isMuted({ type, targetId }: ConversationKey) {
    const { owner } = this.#account;
    return this.#value("select muted from conversation where (owner, type, target) = (?, ?, ?)", owner, type, targetId) === 1;
  }

  /** Hides a conversation until its next message. */
  hide = (place: ConversationKey) => this.change(place, "hidden = 1, top = 0, unread = 0");

  /** Notes that the user has read everything up to this entry of the service's log. */
  see = (place: ConversationKey, seq: number) =>
    this.change(place, "unread = 0, seen = ?1, told = told and seen = ?1", Math.max(0, seq));

  /** Like `see`, but for what was read on another device, which the service knows already. */
  seeElsewhere = (place: ConversationKey, seq: number) => this.change(place, "unread = 0, seen = max(seen, ?)", seq);

  /** Notes a read receipt to send, for all messages of the partner up to this time. */
  receipt = (place: ConversationKey, time: number) =>
    this.change(place, "told = told and receipt >= ?1, receipt = max(receipt, ?1)", Math.trunc(time));

  /** What the user has read, but the service does not know yet. */
  untold() {
    const rows = this.#db.selectObjects(
      "select id, type as conversationType, target as targetId, seen as upTo, receipt from conversation where owner = ? and not told",
      [this.#account.owner],
    );
    return rows as unknown as Seen[];
  }

  told({ id, upTo, receipt }: Pick<Seen, "id" | "upTo" | "receipt">) {
    this.#statements.change("update conversation set told = 1 where id = ? and seen = ? and receipt = ?", [id, upTo, receipt]);
  }
}
