import type { ConversationType, LogEntry, Message } from "../../../wire/im";
import { accounts } from "../../world/accounts";
import { dropFile } from "../../world/files";
import { DiskTable, persistentMap } from "../../world/kept";
import { groups, nextLogNumber } from "./groups";

export interface StoredMessage extends Pick<Message, "messageUId" | "objectName" | "sentTime" | "content"> {
  from: number;
  type: ConversationType;
  /** The receiver's uid, or the group's id. */
  to: number;
}

/** An entry of a log, as it is stored. Refers to messages by their time, so that a recalled one disappears everywhere. */
type LogRecord = { seq: number } & ({ sent: number } | { recalled: number } | { receipt: { targetId: string; time: number } });

/** A user's state in one conversation. */
interface Conversation {
  /** The newest entry when the user last opened the conversation. */
  seen: number;
  /** Up to which time the other user has read, and the log entry with that receipt. */
  read: number;
  receipt: number;
}

/** Messages by their time, which is unique and by which devices page. */
const messages = new DiskTable<StoredMessage>("messages");
/** The messages' times, by sender and id. */
const times = new DiskTable<number>("messageTimes");
/** One log for each account, by its uid, and one for each group. */
const logs = new DiskTable<LogRecord>("messageLogs");
const logOf = (group: number) => `group ${group}`;
const conversations = persistentMap<number, Map<string, Conversation>>("conversations");
type Hears = (uid: number) => boolean;
const watchers = new Set<(hears: Hears, entry: LogEntry) => void>();
const readers = new Set<(sent: StoredMessage) => void>();
/** At most this many entries are read for one page. */
const maxEntries = 500;

function conversationOf(uid: number, place: string): Conversation {
  const known = conversations.getOrCreateMap(uid);
  return known.get(place) ?? known.add(place, { seen: 0, read: 0, receipt: 0 });
}

const placeOf = (uid: number, { type, from, to }: StoredMessage) => `${type} ${type === "group" || from === uid ? to : from}`;

function messageFor(uid: number, sent: StoredMessage, seq: number): Message {
  const { messageUId, objectName, sentTime, content, from } = sent;
  const place = placeOf(uid, sent);
  const [type, id = ""] = place.split(" ") as [ConversationType, string];
  const seen = seq <= (conversations.get(uid)?.get(place)?.seen ?? 0) || objectName === "RC:RcNtf";
  return {
    messageUId,
    conversationType: type,
    targetId: id,
    title: (type === "group" ? groups : accounts).get(Number(id))?.name ?? "",
    senderUserId: `${from}`,
    sentTime,
    objectName,
    content,
    ...(seen && { read: true }),
  };
}

function entryFor(uid: number, record: LogRecord): LogEntry | undefined {
  if ("receipt" in record) return record;
  const { seq } = record;
  const sent = messages.get("sent" in record ? record.sent : record.recalled);
  if (!sent) return undefined;
  if ("sent" in record) return { seq, message: messageFor(uid, sent, seq) };
  return { seq, recalled: { messageUId: sent.messageUId, content: sent.content } };
}

function tell(hears: Hears, entry: LogEntry | undefined) {
  if (entry) for (const listener of watchers) listener(hears, entry);
}

function log(uid: number, record: LogRecord) {
  logs.put(record, uid, record.seq);
  tell((other) => other === uid, entryFor(uid, record));
}

/** Stands for any member, as all members of a group see the same. */
const anybody = 0;

/** Writes an entry to the group's log, or to the logs of sender and receiver. */
function logFor(sent: StoredMessage, record: LogRecord) {
  if (sent.type !== "group") {
    for (const uid of new Set([sent.from, sent.to])) log(uid, record);
    return;
  }
  logs.put(record, logOf(sent.to), record.seq);
  tell((uid) => !!groups.member(sent.to, uid), entryFor(anybody, record));
}

/** The entries of all logs that a user receives, in one order. `read` returns the entries of one log in a range. */
function recordsOf(uid: number, read: (log: number | string, from: number, until: number) => LogRecord[]): LogRecord[] {
  const shared = groups.heardBy(uid).flatMap(({ id, from, until }) => read(logOf(id), from, until));
  return [...read(uid, -1, Number.MAX_SAFE_INTEGER), ...shared].sort((a, b) => a.seq - b.seq);
}

const isCommand = (entry: LogEntry) => "message" in entry && entry.message.objectName === "RC:CmdMsg";

/** Fills a page with up to `size` bytes, but at least one entry. `last`: the last entry that was read. */
function fill(entryOf: (record: LogRecord) => LogEntry | undefined, records: LogRecord[], size: number) {
  const log: LogEntry[] = [];
  let [last, left] = [0, size];
  for (const record of records) {
    const entry = entryOf(record);
    if (entry) left -= Buffer.byteLength(JSON.stringify(entry));
    if (left < 0 && log.length) break;
    if (entry) log.push(entry);
    last = record.seq;
  }
  return { log, last, isAll: records.length < maxEntries && last === (records.at(-1)?.seq ?? 0) };
}

/** All messages, as each user sees them. */
export const messageLog = {
  get(messageUId: string): StoredMessage | undefined {
    const time = times.get(Number.parseInt(messageUId, 10), messageUId);
    return time === undefined ? undefined : messages.get(time);
  },
  /** Whether the two users have a conversation. */
  knows: (uid: number, other: number) => conversations.get(uid)?.has(`private ${other}`) ?? false,

  post(sent: Omit<StoredMessage, "sentTime">): StoredMessage {
    const sentTime = nextLogNumber();
    const whole = { ...sent, sentTime };
    messages.put(whole, sentTime);
    times.put(sentTime, Number.parseInt(sent.messageUId, 10), sent.messageUId);
    if (sent.type === "private") for (const uid of [sent.from, sent.to]) conversationOf(uid, placeOf(uid, whole));
    logFor(whole, { seq: sentTime, sent: sentTime });
    for (const read of readers) read(whole);
    return whole;
  },

  /** Deletes a message from all logs. Devices that have not fetched it never will. */
  drop({ messageUId, sentTime, type, from, to }: StoredMessage) {
    messages.put(undefined, sentTime);
    times.put(undefined, Number.parseInt(messageUId, 10), messageUId);
    for (const log of type === "group" ? [logOf(to)] : [from, to]) logs.put(undefined, log, sentTime);
  },

  recall(sent: StoredMessage) {
    const { user, imageUrl, uri } = sent.content;
    for (const address of [imageUrl, uri]) if (address) dropFile(address.replace("/storage/", ""), sent.from);
    messages.put({ ...sent, objectName: "RC:RcNtf", content: { type: "rcnotify", ...(user && { user }) } }, sent.sentTime);
    logFor(sent, { seq: nextLogNumber(), recalled: sent.sentTime });
  },

  /** Tells the writer up to when the reader has read. Only the newest receipt stays in his log. */
  receipt(reader: number, writer: number, time: number) {
    const conversation = conversations.get(writer)?.get(`private ${reader}`);
    if (!conversation || !(time > conversation.read)) return;
    if (conversation.receipt) logs.put(undefined, writer, conversation.receipt);
    Object.assign(conversation, { read: time, receipt: nextLogNumber() });
    log(writer, { seq: conversation.receipt, receipt: { targetId: `${reader}`, time } });
  },

  see(uid: number, type: ConversationType, id: number, upTo: number) {
    const place = `${type} ${id}`;
    const isThere = type === "group" ? groups.member(id, uid) : conversations.get(uid)?.has(place);
    if (!isThere) return;
    const conversation = conversationOf(uid, place);
    conversation.seen = Math.max(conversation.seen, upTo);
  },

  /** The conversations that a user has opened since an entry, on any device. */
  seenSince: (uid: number, since: number) =>
    [...(conversations.get(uid) ?? [])].flatMap(([place, { seen }]) => {
      const [conversationType, targetId = ""] = place.split(" ") as [ConversationType, string];
      return seen > 0 && seen >= since ? { conversationType, targetId } : [];
    }),

  /** A page of the entries after `since`. `isAll`: there are no more. */
  news(uid: number, since: number, size: number) {
    const read = (log: number | string, from: number, until: number) =>
      logs.after(log, Math.max(since, from), maxEntries).filter(({ seq }) => seq < until);
    const records = recordsOf(uid, read).slice(0, maxEntries);
    const { log, last, isAll } = fill((record) => entryFor(uid, record), records, size);
    return { log, upTo: last || since, isAll };
  },

  /**
   * The page before an entry, or the newest one, without commands from before `begin`. `past`: where the next older page ends,
   * or 0.
   */
  past(uid: number, size: number, before = Number.MAX_SAFE_INTEGER, begin = before) {
    const read = (log: number | string, from: number, until: number) =>
      logs.before(log, Math.min(before, until), maxEntries).filter(({ seq }) => seq > from);
    const records = recordsOf(uid, read).slice(-maxEntries).reverse();
    const entryOf = (record: LogRecord) => {
      const entry = entryFor(uid, record);
      return entry && isCommand(entry) && record.seq < begin ? undefined : entry;
    };
    const { log, last, isAll } = fill(entryOf, records, size);
    return { log: log.reverse(), upTo: records[0]?.seq ?? 0, past: isAll ? 0 : last };
  },

  /** Calls `listener` for each new entry of any log. `hears` tells whether a user receives the entry. */
  onEntry: (listener: (hears: Hears, entry: LogEntry) => void) => void watchers.add(listener),
  /** Called once for each new message. */
  onSent: (read: (sent: StoredMessage) => void) => void readers.add(read),
};
