import type { Database, SqlValue } from "@sqlite.org/sqlite-wasm";
import type { ConversationType, ImContent, Message } from "../../../wire/im";
import { Clock } from "../Clock";
import { migrate } from "../database/migrate";
import { Statements } from "../database/Statements";
import { type ConversationChange, type ConversationKey, Conversations } from "./Conversations";
import { messageSchema } from "./messageSchema";
import { shownContent } from "./shownContent";

type Row = Record<string, SqlValue>;

interface Fresh extends ConversationChange {
  content: ImContent;
  sender: string;
  status: "SENDING" | "SENT" | "RECEIVED";
  uid?: string;
  sent?: number;
  object?: string;
  past?: boolean;
}

/**
 * When a new device stops fetching old messages: at `total`, or at `ownChats` messages in chats where the user has written.
 * Each of these chats counts with at most `perChat` messages.
 */
const pastLimits = { total: 10_000, ownChats: 2000, perChat: 500 };

const objects = new Map([
  ["image", "RC:ImgMsg"],
  ["voice", "RC:VcMsg"],
  ["info", "RC:InfoNtf"],
  ["rcnotify", "RC:RcNtf"],
]);
const wholeMessage = `select message.*, type, target, owner, read from message
  join conversation on conversation.id = conversation`;

/** The messages on this device. Each change is one transaction, so a killed page leaves none half done. */
export class MessageStore {
  /** The account in use, and the service's address; 0 if no user is logged in. */
  owner = 0;
  address = "";
  clock = new Clock();
  readonly conversations: Conversations;
  readonly statements: Statements;

  constructor(readonly db: Database) {
    migrate(db, messageSchema);
    this.statements = new Statements(db);
    this.conversations = new Conversations(this, db, this.statements);
  }

  /** Runs a statement and returns whether it changed any rows. */
  #run = (sql: string, ...bind: SqlValue[]) => this.statements.change(sql, bind) > 0;
  #value = (sql: string, ...bind: SqlValue[]) => this.statements.value(sql, bind);

  /** The last entry of the service's log that is stored here; -1 before the first one. */
  get seq() {
    return Number(this.#value("select seq from account where owner = ?", this.owner) ?? -1);
  }

  /** Notes that all entries up to this one are stored. */
  noteSeq(seq: number) {
    const upsert = "insert into account (owner, seq) values (?, ?) on conflict do update set seq = max(seq, excluded.seq)";
    this.#run(upsert, this.owner, seq);
  }

  /** The oldest entry that is stored here, as long as older ones are still to be fetched; else 0. */
  get past() {
    return Number(this.#value("select past from account where owner = ?", this.owner) ?? 0);
  }

  notePast(seq: number) {
    this.#run("update account set past = ? where owner = ?", seq > 0 && this.#hasEnough() ? 0 : seq, this.owner);
  }

  #hasEnough() {
    const { total, ownChats, perChat } = pastLimits;
    const isEnough = `with talk as (
      select (select count(*) from message where conversation = place.id) as size,
        exists (select 1 from message where conversation = place.id and sender = ?) as isOwn
      from conversation place where owner = ?
    ) select sum(size) >= ? or sum(iif(isOwn, min(size, ?), 0)) >= ? from talk`;
    return this.#value(isEnough, `${this.owner}`, this.owner, total, perChat, ownChats) === 1;
  }

  /** A message as the channel returns it. "READ" is stored with the conversation, as it may concern thousands of messages. */
  #message = (row: Row) => ({
    content: shownContent(row.content, this.address, row.sender === `${row.owner}`),
    messageId: Number(row.id),
    sentTime: row.sent,
    receivedTime: row.received,
    messageUId: row.uid ?? "",
    senderUserId: row.sender,
    senderId: row.sender,
    objectName: row.object,
    conversationType: row.type,
    targetId: row.target,
    sentStatus:
      row.status === "SENT" && row.sender === `${row.owner}` && Number(row.sent) <= Number(row.read) ? "READ" : row.status,
    extra: row.extra,
    isPast: row.past === 1,
    messageDirection: row.sender === `${row.owner}` ? "SEND" : "RECEIVE",
  });

  /** The time of a message that is added here: later than all others, even if the phone's clock is slow. */
  #now(conversation: number): number {
    return Math.max(
      this.clock.now,
      Number(this.#value("select max(sent) from message where conversation = ?", conversation) ?? 0) + 1,
    );
  }

  add(place: ConversationKey, { content, sender, status, uid, sent, object, seq = 0, past = false, ...growth }: Fresh): number {
    return this.db.savepoint(() => {
      const conversation = this.conversations.idOf(place);
      const time = sent ?? this.#now(conversation);
      const id = this.#value(
        `insert into message (conversation, uid, sender, sent, received, status, object, content, seq, past)
        values (?, ?, ?, ?, ?, ?, ?, ?, ?, ?) returning id`,
        conversation,
        uid ?? null,
        sender,
        time,
        this.clock.now,
        status,
        object ?? objects.get(content.type ?? "") ?? "RC:TxtMsg",
        JSON.stringify({ ...content }),
        seq,
        Number(past),
      );
      this.conversations.grow(conversation, time, { seq, ...growth });
      return Number(id);
    });
  }

  get(id: number) {
    const row = this.db.selectObject(`${wholeMessage} where message.id = ? and owner = ?`, [id, this.owner]);
    return row && this.#message(row);
  }

  /** Finds a message by its id at the service. */
  idOf(uid: string): number | undefined {
    const id = this.#value(
      "select message.id from message join conversation on conversation.id = conversation where uid = ? and owner = ?",
      uid,
      this.owner,
    );
    return id === undefined ? undefined : Number(id);
  }

  /**
   * At most `count` messages before the message `before`, or the newest ones, in descending order. Sorted by time, as older
   * ones may arrive after one that was written offline.
   */
  history({ type, targetId }: ConversationKey, before: number, count: number) {
    const end = this.#value("select sent from message where id = ?", before) ?? Number.MAX_SAFE_INTEGER;
    return this.db
      .selectObjects(
        `${wholeMessage} where conversation = (select id from conversation where (owner, type, target) = (?, ?, ?))
        and (message.sent, message.id) < (?, ?) order by message.sent desc, message.id desc limit ?`,
        [this.owner, type, targetId, end, before, count],
      )
      .map(this.#message);
  }

  remove(ids: number[]): boolean {
    const these = `id in (select value from json_each(?)) and conversation in (select id from conversation where owner = ?)`;
    const bind = [JSON.stringify(ids), this.owner];
    return this.db.savepoint(() => {
      this.#run(
        `insert or ignore into deleted select uid from message where ${these} and status in ('SENDING', 'FAILED')`,
        ...bind,
      );
      return this.#run(`delete from message where ${these}`, ...bind);
    });
  }

  /** Whether the user deleted this message before the service's log confirmed it. The log may still deliver it. */
  isDeleted = (uid: string) => this.#value("select 1 from deleted where uid = ?", uid) === 1;

  /** Deletes all messages of a closed account, as nobody can log in to it again. */
  forget(owner: number) {
    this.db.savepoint(() => {
      this.#run("delete from message where conversation in (select id from conversation where owner = ?)", owner);
      for (const table of ["conversation", "account"]) this.#run(`delete from ${table} where owner = ?`, owner);
    });
    return true;
  }

  setExtra = (id: number, extra: string) => this.#run("update message set extra = ? where id = ?", extra, id);

  /** Messages that the service has not taken yet, oldest first. */
  waiting(): number[] {
    return this.db
      .selectValues(
        "select message.id from message join conversation c on c.id = conversation where status = 'SENDING' and owner = ? order by message.id",
        [this.owner],
      )
      .map(Number);
  }

  has = (id: number) => this.#value("select 1 from message where id = ?", id) === 1;

  /** The conversation of a message, and whether the message has a file to upload (`isHeavy`). */
  loadOf(id: number) {
    const row = this.db.selectObject(
      "select conversation, object in ('RC:ImgMsg', 'RC:VcMsg') as heavy from message where id = ?",
      [id],
    );
    return { conversation: Number(row?.conversation), isHeavy: row?.heavy === 1 };
  }

  fail = (id: number) => this.#run("update message set status = 'FAILED' where id = ? and status = 'SENDING'", id);

  /** Prepares a failed message to be sent again, as the newest one. Returns whether it had failed. */
  again(id: number): boolean {
    const conversation = this.#value("select conversation from message where id = ? and status = 'FAILED'", id);
    if (conversation === undefined) return false;
    const time = this.#now(Number(conversation));
    this.conversations.grow(Number(conversation), time, {});
    return this.#run("update message set status = 'SENDING', sent = ? where id = ?", time, id);
  }

  /** Stores the path that an uploaded file of the message got at the service. */
  place = (id: number, media: Partial<ImContent>) =>
    this.#run("update message set content = json_patch(content, ?) where id = ?", JSON.stringify(media), id);

  /** The message in the form in which it is sent. */
  draft(id: number): Pick<Message, "messageUId" | "conversationType" | "targetId" | "content"> | undefined {
    const row = this.db.selectObject(`${wholeMessage} where message.id = ?`, [id]);
    return (
      row && {
        messageUId: `${row.uid}`,
        conversationType: row.type as ConversationType,
        targetId: `${row.target}`,
        content: JSON.parse(`${row.content}`),
      }
    );
  }
}
