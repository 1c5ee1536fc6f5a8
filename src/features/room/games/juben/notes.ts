/*
 * Stores notes in a table on the phone, kept apart by user, room and script, with values bound to
 * placeholders so that quotes in a note cannot break the statement.
 */
import { LocalStorage } from "../../../../base/phone/LocalStorage";
import { toText } from "../../../../base/read";

interface Notebook {
  uid: number;
  rid: number;
  jid: number;
}

/** The user's notes, the newest first. They never leave this phone. */
export const listNotes = async ({ uid, rid, jid }: Notebook) =>
  (
    await LocalStorage.query(
      "select content from my_note where uid = ? and rid = ? and jid = ? order by id desc limit 1000",
      uid,
      rid,
      jid,
    )
  ).map(({ content }) => toText(content));

/**
 * Rejects when the insert fails, so clear the input only afterwards.
 */
export const addNote = ({ uid, rid, jid }: Notebook, text: string) =>
  LocalStorage.query("insert into my_note (uid, rid, jid, content) values (?, ?, ?, ?)", uid, rid, jid, text);
