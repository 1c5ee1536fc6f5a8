import type { Schema } from "../database/migrate";

/** The tables for messages. All accounts share the file; a message belongs to its conversation's owner. */
export const messageSchema: Schema = {
  version: 6,
  create: [
    {
      sql: `
      create table account (
        owner integer primary key,
        seq integer not null default 0, -- the last entry of the service's log that is in here
        past integer not null default 0 -- the oldest one, while older ones are still to come
      );
      create table conversation (
        id integer primary key,
        owner integer not null,
        type text not null,
        target text not null,
        title text not null default '',
        sent integer not null default 0,
        unread integer not null default 0,
        top integer not null default 0,
        muted integer not null default 0,
        hidden integer not null default 0,
        seen integer not null default 0, -- the log's last entry when the user looked
        receipt integer not null default 0, -- the time up to which the other one may know it
        told integer not null default 1, -- the service knows both
        read integer not null default 0, -- the time up to which the other one has read
        unique (owner, type, target)
      );
      create table message (
        id integer primary key autoincrement, -- no number comes twice: pages know messages by it
        conversation integer not null,
        uid text,
        sender text not null,
        sent integer not null,
        received integer not null,
        status text not null,
        object text not null,
        content text not null,
        extra text,
        seq integer not null default 0,
        past integer not null default 0 -- its user had seen it before it came to this device
      );
      create table deleted (uid text primary key) without rowid; -- before anybody knew whether it had left
      create index message_page on message (conversation, sent, id);
      create index message_uid on message (uid);
      create index message_waiting on message (id) where status = 'SENDING'`,
    },
  ],
  upgrade: [
    {
      sql: "drop index message_page; create index message_page on message (conversation, sent, id)",
      below: 2,
    },
    {
      sql: "alter table conversation add column read integer not null default 0; drop index if exists message_unread",
      below: 3,
    },
    {
      sql: "alter table message add column past integer not null default 0",
      below: 4,
    },
    {
      sql: "alter table account add column past integer not null default 0",
      below: 5,
    },
    {
      sql: "create table deleted (uid text primary key) without rowid",
      below: 6,
    },
  ],
};
