import type { ConversationType, Entry, Message } from "../../../wire/im";
import { accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { kept, next, Shelf } from "../../world/kept";
import { groups } from "./groups";

export interface Sent extends Pick<Message, "messageUId" | "objectName" | "sentTime" | "content"> {
  from: number;
  type: ConversationType;
  /** A person or a group. */
  to: number;
}

/** What stands in an account's log: messages by their time, so that a recalled one is gone everywhere. */
type Line = { seq: number } & ({ sent: number } | { recalled: number } | { receipt: { targetId: string; time: number } });

/** What an account's log says of one conversation. */
interface Conversation {
  /** The last line that was there when its user looked. */
  seen: number;
  /** Up to when the other one has read, and the line that says so. */
  read: number;
  receipt: number;
}

/** Each has its own time, by which devices page. */
const messages = new Shelf<Sent>("messages");
/** Their times, by their writers and ids. */
const times = new Shelf<number>("messageTimes");
const logs = new Shelf<Line>("messageLogs");
const conversations = kept<number, Map<string, Conversation>>("conversations");
const watchers = new Set<(uid: number, entry: Entry) => void>();
const readers = new Set<(sent: Sent) => void>();
/** A new device gets so many lines of the past. */
const longestPast = 2000;
/** A device stores each page of its log as a whole, and each time costs it a write to the disk. */
const page = 1000;

const placeOf = (uid: number, { type, from, to }: Sent) => `${type} ${type === "group" || from === uid ? to : from}`;

function messageFor(uid: number, sent: Sent, seq: number): Message {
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

function entryFor(uid: number, line: Line): Entry | undefined {
  if ("receipt" in line) return line;
  const { seq } = line;
  const sent = messages.get("sent" in line ? line.sent : line.recalled);
  if (!sent) return undefined;
  if ("sent" in line) return { seq, message: messageFor(uid, sent, seq) };
  return { seq, recalled: { messageUId: sent.messageUId, content: sent.content } };
}

function log(uid: number, line: Line) {
  logs.put(line, uid, line.seq);
  const entry = entryFor(uid, line);
  if (entry) for (const tell of watchers) tell(uid, entry);
}

const partiesOf = ({ type, from, to }: Sent) => (type === "group" ? (groups.get(to)?.members ?? []) : [...new Set([from, to])]);

/** Lines and messages share one row of numbers that begins with the time, so a device that outlived the service's world still hears of news. */
const stamp = () => next("messages", now());

/** The messages of everybody, as each of them sees them. */
export const mail = {
  get(messageUId: string): Sent | undefined {
    const time = times.get(Number.parseInt(messageUId, 10), messageUId);
    return time === undefined ? undefined : messages.get(time);
  },
  /** One of the two has written to the other. */
  knows: (uid: number, other: number) => conversations.get(uid)?.has(`private ${other}`) ?? false,

  post(sent: Omit<Sent, "sentTime">): Sent {
    const sentTime = stamp();
    const whole = { ...sent, sentTime };
    messages.put(whole, sentTime);
    times.put(sentTime, Number.parseInt(sent.messageUId, 10), sent.messageUId);
    for (const uid of partiesOf(whole)) {
      const place = placeOf(uid, whole);
      const known = conversations.inner(uid);
      if (!known.has(place)) known.set(place, { seen: 0, read: 0, receipt: 0 });
      log(uid, { seq: sentTime, sent: sentTime });
    }
    for (const read of readers) read(whole);
    return whole;
  },

  recall(sent: Sent) {
    const { user } = sent.content;
    messages.put({ ...sent, objectName: "RC:RcNtf", content: { type: "rcnotify", ...(user && { user }) } }, sent.sentTime);
    for (const uid of partiesOf(sent)) log(uid, { seq: stamp(), recalled: sent.sentTime });
  },

  /** The other side learns up to when somebody has read. Only the newest receipt stays in its log. */
  receipt(reader: number, writer: number, time: number) {
    const conversation = conversations.get(writer)?.get(`private ${reader}`);
    if (!conversation || !(time > conversation.read)) return;
    if (conversation.receipt) logs.put(undefined, writer, conversation.receipt);
    Object.assign(conversation, { read: time, receipt: stamp() });
    log(writer, { seq: conversation.receipt, receipt: { targetId: `${reader}`, time } });
  },

  see(uid: number, type: ConversationType, id: string, upTo: number) {
    const conversation = conversations.get(uid)?.get(`${type} ${id}`);
    if (conversation) conversation.seen = Math.max(conversation.seen, upTo);
  },

  /** What came after an entry, page by page. A new device gets the newest messages, but no old commands. */
  *since(uid: number, seq: number): Generator<Entry[]> {
    const entries = (lines: Line[]) => lines.flatMap((line) => entryFor(uid, line) ?? []);
    const isCommand = (entry: Entry) => "message" in entry && entry.message.objectName === "RC:CmdMsg";
    const past = seq < 0 ? logs.before(uid, undefined, longestPast).reverse() : [];
    yield entries(past).filter((entry) => !isCommand(entry));
    for (let last = past.at(-1)?.seq ?? seq; ; ) {
      const lines = logs.after(uid, last, page);
      if (!lines.length) return;
      yield entries(lines);
      last = lines.at(-1)?.seq ?? last;
    }
  },

  /** Hears each new line of each log. */
  onEntry: (tell: (uid: number, entry: Entry) => void) => void watchers.add(tell),
  /** Hears each new message once. */
  onSent: (read: (sent: Sent) => void) => void readers.add(read),
};
