/*
 * Fills a message database in memory with years of history and times the operations that a user
 * would wait for. The rows are written directly with SQL, while the measured reads and writes go
 * through the store and `storeLogEntries`. The measurements run in order on the same database, so
 * the later ones also see the messages that the earlier ones added.
 */
import sqlite3InitModule from "@sqlite.org/sqlite-wasm";
import { MessageStore } from "../src/device/im/MessageStore";
import { storeLogEntries } from "../src/device/im/storeLogEntries";
import type { LogEntry } from "../wire/im";

const conversations = 2000;
/**
 * The even numbers all go to conversation 1, and the odd ones are spread over 1000 others, 100 for
 * each. Two thirds of the messages in conversation 1 are sent by `me`, which makes the 66,000 that
 * the read receipt covers.
 */
const messages = 200_000;
const me = 200000001;

/** A device after years of use. One chat has half of all messages, and they are all unread. */
const history = `
with recursive number(n) as (select 1 union all select n + 1 from number where n < ${messages})
insert into message (conversation, uid, sender, sent, received, status, object, content, seq)
select case when n % 2 then 1 + n % ${conversations} else 1 end, 'old.' || n, iif(n % 3, '${me}', '200000002'), n, n,
  iif(n % 3, 'SENT', 'RECEIVED'), 'RC:TxtMsg',
  '{"type":"text","content":"晚上好呀，今天过得怎么样？","user":{"id":"200000002","name":"阿柚","portraitUri":"avatar/f2.webp"}}', n
from number`;

/**
 * The targets run from 200000002 on. The unread numbers cycle through 1, 2 and 0, and every
 * hundredth conversation has `top` set.
 */
const people = `
with recursive number(n) as (select 1 union all select n + 1 from number where n < ${conversations})
insert into conversation (owner, type, target, title, sent, unread, top)
select ${me}, 'private', 200000001 + n, '阿柚', n, n % 3, n % 100 = 0 from number`;

/**
 * A batch brings one message from each of 100 different people. Round 0 starts at 200,001 and
 * round 1 at 200,101, so no number or id occurs twice.
 */
const arriving = (from: number): LogEntry[] =>
  Array.from({ length: 100 }, (_, index) => ({
    seq: from + index,
    message: {
      messageUId: `new.${from + index}`,
      conversationType: "private",
      targetId: `${200000002 + index}`,
      title: "阿柚",
      senderUserId: `${200000002 + index}`,
      sentTime: from + index,
      objectName: "RC:TxtMsg",
      content: { type: "text", content: "在吗" },
    },
  }));

/** The median time of many rounds, in milliseconds. */
function time(act: (round: number) => unknown, rounds = 25) {
  // The round is passed on so that an action can bring new data each time, such as a later
  // receipt. Repeating the same input could leave nothing to do.
  const times = Array.from({ length: rounds }, (_, round) => {
    const start = performance.now();
    act(round);
    return performance.now() - start;
  });
  // With 25 rounds this is the value at place 12, the middle one. Without any rounds the result is
  // NaN.
  return times.sort((a, b) => a - b)[rounds >> 1] ?? Number.NaN;
}

export default async () => {
  const { oo1 } = await sqlite3InitModule();
  const db = new oo1.DB(":memory:");
  const store = new MessageStore(db);
  // The owner must be the one that the conversations above were written for.
  Object.assign(store, { owner: me, address: "http://localhost/" });
  db.exec([people, ";", history]);
  // A figure without a limit gets no `limit` key at all, as spreading undefined adds nothing.
  const figure = (name: string, value: number, limit?: number) => ({ name, value, unit: "ms", ...(limit && { limit }) });
  return [
    figure(
      "all 2,000 conversations, 200,000 messages stored",
      time(() => store.conversations.page(0, 0)),
      100,
    ),
    figure(
      "the unread number over all",
      time(() => store.conversations.unread),
    ),
    figure(
      "100 messages that waited",
      time((round) => storeLogEntries(store, arriving(messages + 1 + round * 100))),
    ),
    figure(
      "a read receipt for 66,000 of them",
      time((round) => storeLogEntries(store, [{ seq: 1, receipt: { targetId: "200000002", time: messages + round } }])),
      5,
    ),
  ];
};
