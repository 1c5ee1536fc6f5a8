import type { LogEntry, Message } from "../../../wire/im";

/** From this many entries at once the app no longer gets an event for each. */
export const bulkLogSize = 100;

export type MessageLogEntry = Extract<LogEntry, { message: Message }>;

/** Texts of a long log that raise no event, by conversation and sender: all but the newest of each sender. */
export function textsWithoutEvents(log: LogEntry[], owner: string): MessageLogEntry[][] {
  if (log.length < bulkLogSize) return [];
  const talks = new Map<string, MessageLogEntry[]>();
  for (const entry of log) {
    if (!("message" in entry)) continue;
    const { conversationType, targetId, senderUserId, objectName, content, read = false } = entry.message;
    if (objectName !== "RC:TxtMsg" || content?.type !== "text" || content.extra || senderUserId === owner) continue;
    const key = `${conversationType} ${targetId} ${senderUserId} ${read}`;
    const talk = talks.get(key);
    if (talk) talk.push(entry);
    else talks.set(key, [entry]);
  }
  return [...talks.values()].map((talk) => talk.slice(0, -1)).filter(({ length }) => length);
}
