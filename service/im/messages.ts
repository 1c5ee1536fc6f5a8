import { randomUUID } from "node:crypto";
import type { Content, ConversationType, Entry, Message } from "../../wire/im";
import { accounts } from "../world/accounts";
import { now } from "../world/clock";
import { keep } from "../world/kept";
import { groups } from "./groups";

export interface Sent extends Pick<Message, "messageUId" | "objectName" | "sentTime" | "content"> {
  from: number;
  type: ConversationType;
  /** A person or a group. */
  to: number;
}

/** A line of an account's log. Messages stand in it by their id, so that a recalled one is gone everywhere. */
type Kept = { seq: number } & ({ sent: string } | { recalled: string } | { receipt: { targetId: string; time: number } });

interface Log {
  seq: number;
  kept: Kept[];
  /** By conversation: the last line that was there when its user looked. */
  seen: Record<string, number>;
}

const messages = new Map<string, Sent>();
const logs = new Map<number, Log>();
const watchers = new Set<(uid: number, entry: Entry) => void>();
const readers = new Set<(sent: Sent) => void>();
const longestLog = 2000;
let lastTime = 0;

const logOf = (uid: number): Log => {
  const log = logs.get(uid) ?? { seq: 0, kept: [], seen: {} };
  logs.set(uid, log);
  return log;
};
const placeOf = (uid: number, { type, from, to }: Sent) => (type === "group" || from === uid ? to : from);

function messageFor(uid: number, sent: Sent, seq: number): Message {
  const { messageUId, objectName, sentTime, content, from, type } = sent;
  const place = placeOf(uid, sent);
  const seen = seq <= (logOf(uid).seen[`${type} ${place}`] ?? 0) || objectName === "RC:RcNtf";
  return {
    messageUId,
    conversationType: type,
    targetId: `${place}`,
    title: (type === "group" ? groups.get(place)?.name : accounts.get(place)?.name) ?? "",
    senderUserId: `${from}`,
    sentTime,
    objectName,
    content,
    ...(seen && { read: true }),
  };
}

function entryFor(uid: number, kept: Kept): Entry | undefined {
  if ("receipt" in kept) return kept;
  const sent = messages.get("sent" in kept ? kept.sent : kept.recalled);
  if (!sent) return undefined;
  if ("sent" in kept) return { seq: kept.seq, message: messageFor(uid, sent, kept.seq) };
  return { seq: kept.seq, recalled: { messageUId: sent.messageUId, content: sent.content } };
}

type News = { sent: string } | { recalled: string } | { receipt: { targetId: string; time: number } };

function log(uid: number, news: News) {
  const log = logOf(uid);
  const kept = { seq: ++log.seq, ...news };
  log.kept.push(kept);
  if (log.kept.length > longestLog) log.kept.shift();
  const entry = entryFor(uid, kept);
  if (entry) for (const tell of watchers) tell(uid, entry);
}

const partiesOf = ({ type, from, to }: Sent) => (type === "group" ? (groups.get(to)?.members ?? []) : [...new Set([from, to])]);

/** No two messages have one time: devices page by it. */
const stamp = () => (lastTime = Math.max(lastTime + 1, now()));

/** The messages of everybody, as each of them sees them. */
export const mail = {
  get: (messageUId: string) => messages.get(messageUId),
  /** Somebody has written to this account, or it to somebody. */
  knows: (uid: number) => (logs.get(uid)?.seq ?? 0) > 0,

  post(sent: Omit<Sent, "sentTime">): Sent {
    const whole = { ...sent, sentTime: stamp() };
    messages.set(sent.messageUId, whole);
    for (const uid of partiesOf(whole)) log(uid, { sent: sent.messageUId });
    for (const read of readers) read(whole);
    return whole;
  },

  recall(sent: Sent) {
    sent.content = { type: "rcnotify", ...(sent.content.user && { user: sent.content.user }) };
    sent.objectName = "RC:RcNtf";
    for (const uid of partiesOf(sent)) log(uid, { recalled: sent.messageUId });
  },

  /** The other side learns up to when somebody has read. */
  receipt: (reader: number, writer: number, time: number) => log(writer, { receipt: { targetId: `${reader}`, time } }),

  see(uid: number, type: ConversationType, place: string, upTo: number) {
    const { seen } = logOf(uid);
    seen[`${type} ${place}`] = Math.max(seen[`${type} ${place}`] ?? 0, upTo);
  },

  /** What came after an entry. A new device gets the messages, but no old commands. */
  since(uid: number, seq: number): Entry[] {
    const log = logOf(uid);
    const known = seq > log.seq ? -1 : seq; // the device remembers a world that this one has lost
    log.seq = Math.max(log.seq, seq);
    const entries = log.kept.flatMap((kept) => (kept.seq > known ? (entryFor(uid, kept) ?? []) : []));
    const isCommand = (entry: Entry) => "message" in entry && entry.message.objectName === "RC:CmdMsg";
    return known < 0 ? entries.filter((entry) => !isCommand(entry)) : entries;
  },

  /** Hears each new line of each log. */
  onEntry: (tell: (uid: number, entry: Entry) => void) => void watchers.add(tell),
  /** Hears each new message once. */
  onSent: (read: (sent: Sent) => void) => void readers.add(read),
};

type To = number | { group: number };

/** A message of the service, or of somebody whom it plays. Nothing is checked. */
export function sendMessage(from: number, to: To, content: Content | string): Sent {
  const { name = "", icon = "" } = accounts.get(from) ?? {};
  const { type = "text", ...rest } = typeof content === "string" ? { content } : content;
  return mail.post({
    messageUId: `${from}.${randomUUID()}`,
    from,
    ...(typeof to === "number" ? { type: "private", to } : { type: "group", to: to.group }),
    objectName: type === "info" ? "RC:InfoNtf" : "RC:TxtMsg",
    content: { type, ...rest, user: { id: `${from}`, name, portraitUri: icon } },
  });
}

/** The house's own voice. */
const house = 100000000;

/** Tells a client to do something. It waits for one that is away. */
export function sendCommand(to: To, name: string, data: unknown, from = house) {
  mail.post({
    messageUId: `${from}.${randomUUID()}`,
    from,
    ...(typeof to === "number" ? { type: "private", to } : { type: "group", to: to.group }),
    objectName: "RC:CmdMsg",
    content: { name, data: JSON.stringify(data) },
  });
}

interface Saved {
  messages: Sent[];
  logs: [number, Log][];
}
keep(
  "messages",
  (): Saved => ({ messages: [...messages.values()], logs: [...logs] }),
  (saved: Saved) => {
    for (const sent of saved.messages) messages.set(sent.messageUId, sent);
    for (const [uid, log] of saved.logs) logs.set(uid, log);
    lastTime = Math.max(0, ...saved.messages.map(({ sentTime }) => sentTime));
  },
);
