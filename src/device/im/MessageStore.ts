import type { Database, SqlValue } from "@sqlite.org/sqlite-wasm";
import type { Content, ConversationType, Entry, Message } from "../../../wire/im";
import { migrate } from "../database/migrate";
import { Statements } from "../database/Statements";
import { troubleOf } from "../database/trouble";
import { type News, passedOver } from "./passedOver";
import { schema } from "./schema";
import { shownContent } from "./shownContent";

type Row = Record<string, SqlValue>;
export interface ConversationKey {
  type: ConversationType;
  targetId: string;
}
/** What the app hears, by the names of the channel's events. */
export interface Happening {
  type: string;
  message: unknown;
}

/** How a conversation goes on with a new message. */
interface Growth {
  title?: string | undefined;
  /** Up to here its user has seen it elsewhere. */
  seen?: number | undefined;
  unread?: number;
}

interface Fresh extends Growth {
  content: Content;
  sender: string;
  status: "SENDING" | "SENT" | "RECEIVED";
  uid?: string;
  sent?: number;
  object?: string;
  seq?: number;
  past?: boolean;
}

const objects: Record<string, string> = { image: "RC:ImgMsg", voice: "RC:VcMsg", info: "RC:InfoNtf", rcnotify: "RC:RcNtf" };
const wholeMessage = `select message.*, type, target, owner, read from message
  join conversation on conversation.id = conversation`;

/** The messages of this device. Each change is whole or not at all, so a killed page leaves none by half. */
export class MessageStore {
  /** Whose messages these are, and where the service is; 0 when nobody's. */
  owner = 0;
  address = "";
  readonly #db: Database;
  readonly #statements: Statements;

  constructor(db: Database) {
    this.#db = db;
    migrate(db, schema);
    this.#statements = new Statements(db);
  }

  /** Tells whether it changed anything. */
  #run = (sql: string, ...bind: SqlValue[]) => this.#statements.change(sql, bind) > 0;
  #value = (sql: string, ...bind: SqlValue[]) => this.#statements.value(sql, bind);

  /** The last entry of the service's log that is in here; -1 before this device has taken any. */
  get seq() {
    return Number(this.#value("select seq from account where owner = ?", this.owner) ?? -1);
  }

  /** As the channel gives a message. A receipt is kept with its conversation: there may be thousands of messages. */
  #message = (row: Row) => ({
    content: shownContent(row.content, this.address),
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

  #conversation({ type, targetId }: ConversationKey): number {
    const key = [this.owner, type, targetId] as const;
    const find = () => this.#value("select id from conversation where (owner, type, target) = (?, ?, ?)", ...key);
    const known = find();
    if (known !== undefined) return Number(known);
    this.#run("insert into conversation (owner, type, target) values (?, ?, ?)", ...key);
    return Number(find());
  }

  /** The conversation changes, also one that has no message yet. */
  #set(place: ConversationKey, change: string, ...values: SqlValue[]): boolean {
    return this.#run(`update conversation set ${change} where id = ?`, ...values, this.#conversation(place));
  }

  /** What this device adds stands below all that is there, whatever its clock says. */
  #now(conversation: number): number {
    return Math.max(
      Date.now(),
      Number(this.#value("select max(sent) from message where conversation = ?", conversation) ?? 0) + 1,
    );
  }

  add(place: ConversationKey, { content, sender, status, uid, sent, object, seq = 0, past = false, ...growth }: Fresh): number {
    return this.#db.savepoint(() => {
      const conversation = this.#conversation(place);
      const time = sent ?? this.#now(conversation);
      const id = this.#value(
        `insert into message (conversation, uid, sender, sent, received, status, object, content, seq, past)
        values (?, ?, ?, ?, ?, ?, ?, ?, ?, ?) returning id`,
        conversation,
        uid ?? null,
        sender,
        time,
        Date.now(),
        status,
        object ?? objects[content.type ?? ""] ?? "RC:TxtMsg",
        JSON.stringify({ ...content }),
        seq,
        Number(past),
      );
      this.#grow(conversation, time, growth);
      return Number(id);
    });
  }

  #grow(conversation: number, sent: number, { title, seen, unread = 0 }: Growth) {
    this.#run(
      `update conversation set sent = max(sent, ?), hidden = 0, title = coalesce(nullif(?, ''), title),
      seen = coalesce(?, seen), unread = unread + ? where id = ?`,
      sent,
      title ?? null,
      seen ?? null,
      unread,
      conversation,
    );
  }

  get(id: number) {
    const row = this.#db.selectObject(`${wholeMessage} where message.id = ? and owner = ?`, [id, this.owner]);
    return row && this.#message(row);
  }

  #idOf(uid: string): number | undefined {
    const id = this.#value(
      "select message.id from message join conversation on conversation.id = conversation where uid = ? and owner = ?",
      uid,
      this.owner,
    );
    return id === undefined ? undefined : Number(id);
  }

  /**
   * At most `count` that are older than the message `before`, the newest first; without one the newest.
   * Time orders them: what was written without a line is here before older messages of the others.
   */
  history({ type, targetId }: ConversationKey, before: number, count: number) {
    const end = this.#value("select sent from message where id = ?", before) ?? Number.MAX_SAFE_INTEGER;
    return this.#db
      .selectObjects(
        `${wholeMessage} where conversation = (select id from conversation where (owner, type, target) = (?, ?, ?))
        and (message.sent, message.id) < (?, ?) order by message.sent desc, message.id desc limit ?`,
        [this.owner, type, targetId, end, before, count],
      )
      .map(this.#message);
  }

  /** The newest first, pinned ones before all others; with a time the unpinned ones of before it. No count means all. */
  conversations(count: number, before: number) {
    return this.#db
      .selectObjects(
        `select c.*, content from (
          select * from conversation where owner = ? and not hidden and sent > 0 ${before > 0 ? "and not top and sent < ?" : "and ? = 0"}
          order by top desc, sent desc limit ?
        ) c
        left join message on message.id = (select id from message where conversation = c.id order by sent desc, id desc limit 1)
        order by top desc, c.sent desc`,
        [this.owner, Math.max(0, before), count > 0 ? count : -1],
      )
      .map((row) => ({
        type: row.type,
        targetId: row.target,
        title: row.title,
        sentTime: row.sent,
        unreadCount: row.unread,
        isTop: row.top === 1,
        lastMessage: row.content === null ? undefined : shownContent(row.content, this.address),
      }));
  }

  get unread() {
    return Number(this.#value("select total(unread) from conversation where owner = ?", this.owner));
  }

  remove = (ids: number[]) =>
    this.#run(
      `delete from message where id in (select value from json_each(?))
      and conversation in (select id from conversation where owner = ?)`,
      JSON.stringify(ids),
      this.owner,
    );

  /** An account that is closed comes for its messages no more. */
  forget(owner: number) {
    this.#db.savepoint(() => {
      this.#run("delete from message where conversation in (select id from conversation where owner = ?)", owner);
      for (const table of ["conversation", "account"]) this.#run(`delete from ${table} where owner = ?`, owner);
    });
    return true;
  }

  setExtra = (id: number, extra: string) => this.#run("update message set extra = ? where id = ?", extra, id);
  setTop = (place: ConversationKey, on: boolean) => this.#set(place, "top = ?", on ? 1 : 0);
  setMuted = (place: ConversationKey, on: boolean) => this.#set(place, "muted = ?", on ? 1 : 0);
  isMuted = ({ type, targetId }: ConversationKey) =>
    this.#value("select muted from conversation where (owner, type, target) = (?, ?, ?)", this.owner, type, targetId) === 1;
  /** It comes back with its next message. */
  hide = (place: ConversationKey) => this.#set(place, "hidden = 1, top = 0, unread = 0");

  /** The user has looked at the conversation. */
  see = (place: ConversationKey) => this.#set(place, "unread = 0, seen = ?1, told = told and seen = ?1", Math.max(0, this.seq));
  /** The other one may know that all up to this time was read. */
  receipt = (place: ConversationKey, time: number) =>
    this.#set(place, "told = told and receipt >= ?1, receipt = max(receipt, ?1)", Math.trunc(time));

  /** What the service does not know yet of what was seen. */
  untold() {
    const rows = this.#db.selectObjects(
      "select id, type as conversationType, target as targetId, seen as upTo, receipt from conversation where owner = ? and not told",
      [this.owner],
    );
    return rows as unknown as {
      id: number;
      conversationType: ConversationType;
      targetId: string;
      upTo: number;
      receipt: number;
    }[];
  }

  told({ id, upTo, receipt }: { id: number; upTo: number; receipt: number }) {
    this.#run("update conversation set told = 1 where id = ? and seen = ? and receipt = ?", id, upTo, receipt);
  }

  /** Messages that the service has not taken yet, oldest first. */
  waiting(): number[] {
    return this.#db
      .selectValues(
        "select message.id from message join conversation c on c.id = conversation where status = 'SENDING' and owner = ? order by message.id",
        [this.owner],
      )
      .map(Number);
  }

  fail = (id: number) => this.#run("update message set status = 'FAILED' where id = ? and status = 'SENDING'", id);

  /** A failed one leaves once more, as the newest of its conversation. Tells whether it was one. */
  again(id: number): boolean {
    const conversation = this.#value("select conversation from message where id = ? and status = 'FAILED'", id);
    if (conversation === undefined) return false;
    const time = this.#now(Number(conversation));
    this.#grow(Number(conversation), time, {});
    return this.#run("update message set status = 'SENDING', sent = ? where id = ?", time, id);
  }

  /** A file that travelled with the message has its place at the service now. */
  place = (id: number, media: Partial<Content>) =>
    this.#run("update message set content = json_patch(content, ?) where id = ?", JSON.stringify(media), id);

  /** What the message holds, as it travels. */
  draft(id: number): Pick<Message, "messageUId" | "conversationType" | "targetId" | "content"> | undefined {
    const row = this.#db.selectObject(`${wholeMessage} where message.id = ?`, [id]);
    return (
      row && {
        messageUId: `${row.uid}`,
        conversationType: row.type as ConversationType,
        targetId: `${row.target}`,
        content: JSON.parse(`${row.content}`),
      }
    );
  }

  /** Takes over new entries of the service's log and tells what happened. One that cannot be read leaves out only itself. */
  take(log: Entry[]): Happening[] {
    return this.#db.savepoint(() => {
      const news = this.#takeAll(log);
      const last = log.at(-1)?.seq ?? 0;
      this.#run(
        "insert into account (owner, seq) values (?, ?) on conflict do update set seq = max(seq, excluded.seq)",
        this.owner,
        last,
      );
      let left = 0;
      for (const { type, message } of news.toReversed())
        if (type === "onReceived") Object.assign(message as object, { left: left++ });
      return news;
    });
  }

  /** All at once; only when one of them cannot be stored, each by itself. */
  #takeAll(log: Entry[]): Happening[] {
    try {
      return this.#db.savepoint(() => {
        const passed = passedOver(log, `${this.owner}`);
        for (const talk of passed) this.#takeTalk(talk);
        const taken = new Set<Entry>(passed.flat());
        return log.filter((entry) => !taken.has(entry)).flatMap((entry) => this.#takeOne(entry));
      });
    } catch (error) {
      if (troubleOf(error)) throw error;
      if (log.length > 1) return log.flatMap((entry) => this.#takeAll([entry]));
      console.warn("An entry that cannot be stored", log[0]?.seq, error);
      return [];
    }
  }

  #takeOne(entry: Entry): Happening[] {
    if ("message" in entry) return this.#takeMessage(entry.message, entry.seq);
    if ("recalled" in entry) return this.recall(entry.recalled.messageUId, entry.recalled.content);
    const { targetId, time } = entry.receipt;
    this.#set({ type: "private", targetId }, "read = max(read, ?)", time);
    return [{ type: "EVENT_READ_RECEIPT_RECEIVED", message: { targetId } }];
  }

  /** What one person wrote into a conversation, in one statement: each costs far more than the rows that it adds. */
  #takeTalk(talk: News[]) {
    const { seq, message } = talk.at(-1) as News;
    const conversation = this.#conversation({ type: message.conversationType, targetId: message.targetId });
    const added = this.#statements.change(
      `insert into message (conversation, uid, sender, sent, received, status, object, content, seq)
      select ?1, value ->> '$.message.messageUId', value ->> '$.message.senderUserId', value ->> '$.message.sentTime', ?2,
        'RECEIVED', value ->> '$.message.objectName', value -> '$.message.content', value ->> '$.seq'
      from json_each(?3)
      where not exists (select 1 from message where uid = value ->> '$.message.messageUId' and conversation = ?1)`,
      [conversation, Date.now(), JSON.stringify(talk)],
    );
    const { sentTime, title, read } = message;
    this.#grow(conversation, sentTime, { title, ...(read ? { seen: seq } : { unread: added }) });
  }

  #takeMessage(message: Message, seq: number): Happening[] {
    const { messageUId: uid, content, senderUserId: sender, sentTime: sent, objectName: object, read } = message;
    const place = { type: message.conversationType, targetId: message.targetId };
    if (object === "RC:CmdMsg") {
      const command = { content, messageId: 0, sentTime: sent, objectName: object, senderUserId: sender, senderId: sender };
      return [{ type: "onReceived", message: { message: { ...command, messageUId: uid } } }];
    }
    const own = sender === `${this.owner}`;
    const known = this.#idOf(uid);
    if (known !== undefined) {
      if (!own) return [];
      this.#run("update message set status = 'SENT', sent = ? where id = ? and status in ('SENDING', 'FAILED')", sent, known);
      const newest = "(select max(sent) from message where conversation = conversation.id)";
      this.#set(place, `sent = ${newest}, title = ?`, message.title);
      return [{ type: "msgSendOk", message: known }];
    }
    const growth = { title: message.title, seen: read ? seq : undefined, unread: own || read || object === "RC:InfoNtf" ? 0 : 1 };
    const past = read === true || (own && this.seq < 0); // at first there is only the past
    const id = this.add(place, { content, sender, status: own ? "SENT" : "RECEIVED", uid, sent, object, seq, past, ...growth });
    // the service writes in this user's name too: a gift, an answer.
    if (own) return this.seq < 0 ? [] : [{ type: "msgSendOk", message: id }];
    return read ? [] : [{ type: "onReceived", message: { message: this.get(id) } }];
  }

  /** The notice takes the message's place. */
  recall(uid: string, content: Content): Happening[] {
    const id = this.#idOf(uid);
    const old = id === undefined ? undefined : this.get(id);
    if (id === undefined || !old || old.objectName === objects.rcnotify) return [];
    this.#run("update message set content = ?, object = ? where id = ?", JSON.stringify(content), "RC:RcNtf", id);
    this.#run(
      `update conversation set unread = max(0, unread - 1) where id = (select conversation from message
      join conversation c on c.id = conversation where message.id = ? and status = 'RECEIVED' and seq > seen)`,
      id,
    );
    return [{ type: "onMessageRecalled", message: { messageId: id, targetId: old.targetId } }];
  }
}
