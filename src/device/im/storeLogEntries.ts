import type { ImContent, LogEntry, LogPage, Message } from "../../../wire/im";
import { troubleOf } from "../database/trouble";
import type { MessageStore } from "./MessageStore";
import { type MessageLogEntry, textsWithoutEvents } from "./textsWithoutEvents";

/** An event for the app, under its name in the channel. */
export interface ImChannelEvent {
  type: string;
  message: unknown;
}

type Part = Omit<LogPage, "log">;

/** Stores entries of the service's log, and returns the events for the app. A page of older entries raises only one event. */
export function storeLogEntries(
  store: MessageStore,
  log: LogEntry[],
  { upTo = log.at(-1)?.seq ?? 0, past, seen = [] }: Part = {},
): ImChannelEvent[] {
  return store.db.savepoint(() => {
    for (const { conversationType: type, targetId } of seen) store.conversations.seeElsewhere({ type, targetId }, store.seq);
    const isOld = past !== undefined && store.seq >= 0;
    const news = takeAll(store, log, isOld);
    store.noteSeq(upTo);
    if (past !== undefined) store.notePast(past);
    if (isOld) return [{ type: "onPastReceived", message: past }];
    let left = 0;
    for (const { type, message } of news.toReversed())
      if (type === "onReceived") Object.assign(message as object, { left: left++ });
    return news;
  });
}

/** Stores all entries in one transaction, or each by itself if that fails. */
function takeAll(store: MessageStore, log: LogEntry[], isOld: boolean): ImChannelEvent[] {
  try {
    return store.db.savepoint(() => {
      const passed = textsWithoutEvents(log, `${store.owner}`);
      for (const talk of passed) takeTalk(store, talk, isOld);
      const taken = new Set<LogEntry>(passed.flat());
      return log.filter((entry) => !taken.has(entry)).flatMap((entry) => takeOne(store, entry, isOld));
    });
  } catch (error) {
    if (troubleOf(error)) throw error;
    if (log.length > 1) return log.flatMap((entry) => takeAll(store, [entry], isOld));
    console.warn("An entry that cannot be stored", log[0]?.seq, error);
    return [];
  }
}

function takeOne(store: MessageStore, entry: LogEntry, isOld: boolean): ImChannelEvent[] {
  if ("message" in entry) return takeMessage(store, entry, isOld);
  if ("recalled" in entry) return recall(store, entry.recalled.messageUId, entry.recalled.content);
  const { targetId, time } = entry.receipt;
  store.conversations.change({ type: "private", targetId }, "read = max(read, ?)", time);
  return [{ type: "EVENT_READ_RECEIPT_RECEIVED", message: { targetId } }];
}

/** Stores the texts of one sender in a conversation with one statement, as each statement costs far more than a row. */
function takeTalk({ clock, conversations, statements }: MessageStore, talk: MessageLogEntry[], isOld: boolean) {
  const { seq, message } = talk.at(-1) as MessageLogEntry;
  const conversation = conversations.idOf({ type: message.conversationType, targetId: message.targetId });
  const added = statements.change(
    `insert into message (conversation, uid, sender, sent, received, status, object, content, seq)
    select ?1, value ->> '$.message.messageUId', value ->> '$.message.senderUserId', value ->> '$.message.sentTime', ?2,
      'RECEIVED', value ->> '$.message.objectName', value -> '$.message.content', value ->> '$.seq'
    from json_each(?3)
    where not exists (select 1 from message where uid = value ->> '$.message.messageUId' and conversation = ?1)`,
    [conversation, clock.now, JSON.stringify(talk)],
  );
  const { sentTime, title, read: isSeen = false } = message;
  conversations.grow(conversation, sentTime, { title, seq, isSeen, unread: isSeen ? 0 : added, isOld });
}

function takeMessage(store: MessageStore, { seq, message }: MessageLogEntry, isOld: boolean): ImChannelEvent[] {
  const { messageUId: uid, content, senderUserId: sender, sentTime: sent, objectName: object, read } = message;
  const { conversationType, targetId } = message;
  if (object === "RC:CmdMsg") {
    const command = { content, messageId: 0, sentTime: sent, objectName: object, senderUserId: sender, senderId: sender };
    return [{ type: "onReceived", message: { message: { ...command, messageUId: uid, conversationType, targetId } } }];
  }
  const isOwn = sender === `${store.owner}`;
  const known = store.idOf(uid);
  if (known !== undefined) return isOwn ? arrive(store, known, message) : [];
  if (isOwn && store.isDeleted(uid)) return [];
  const wasThere = isOld || store.seq < 0; // the message is older than this device's login
  const id = store.add(
    { type: conversationType, targetId },
    {
      content,
      sender,
      status: isOwn ? "SENT" : "RECEIVED",
      uid,
      sent,
      object,
      seq,
      past: read === true || (isOwn && wasThere),
      title: message.title,
      isSeen: read === true && object !== "RC:RcNtf", // whether a recalled message was seen is unknown
      unread: isOwn || read || object === "RC:InfoNtf" ? 0 : 1,
      isOld,
    },
  );
  // the service also writes in the user's name, such as for a gift
  if (isOwn) return wasThere ? [] : [{ type: "msgSendOk", message: id }];
  return read ? [] : [{ type: "onReceived", message: { message: store.get(id) } }];
}

/** Marks this device's own message as sent once it is in the log, and takes over the service's time. */
function arrive(
  { conversations, statements }: MessageStore,
  id: number,
  { conversationType, ...message }: Message,
): ImChannelEvent[] {
  statements.change("update message set status = 'SENT', sent = ? where id = ? and status in ('SENDING', 'FAILED')", [
    message.sentTime,
    id,
  ]);
  const newest = "(select max(sent) from message where conversation = conversation.id)";
  conversations.change({ type: conversationType, targetId: message.targetId }, `sent = ${newest}, title = ?`, message.title);
  return [{ type: "msgSendOk", message: id }];
}

/** Replaces a recalled message by a notice. */
function recall(store: MessageStore, uid: string, content: ImContent): ImChannelEvent[] {
  const id = store.idOf(uid);
  const old = id === undefined ? undefined : store.get(id);
  if (id === undefined || !old || old.objectName === "RC:RcNtf") return [];
  const { statements } = store;
  statements.change("update message set content = ?, object = 'RC:RcNtf' where id = ?", [JSON.stringify(content), id]);
  statements.change(
    `update conversation set unread = max(0, unread - 1) where id = (select conversation from message
    join conversation c on c.id = conversation where message.id = ? and status = 'RECEIVED' and seq > seen)`,
    [id],
  );
  return [{ type: "onMessageRecalled", message: { messageId: id, targetId: old.targetId } }];
}
