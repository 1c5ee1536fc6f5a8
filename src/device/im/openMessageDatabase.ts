import { migrate } from "../database/migrate";
import { repairedFileMark } from "../database/repairDatabase";
import type { OpenFile } from "../database/takeOverStorage";
import type { DatabaseTrouble } from "../database/trouble";
import { messageSchema } from "./messageSchema";

/**
 * Makes the service send all messages again, since a repaired file lacks some. Keeps what only this device knows: pinned and
 * muted conversations, answers, and unsent messages.
 */
const fetchAgain = `
  begin;
  delete from message where not json_valid(content) or conversation not in (select id from conversation);
  update conversation set unread = min(unread, (
    select count(*) from message where conversation = conversation.id and status = 'RECEIVED' and seq > seen
  ));
  delete from account;
  pragma application_id = 0;
  commit`;

export const openMessageDatabase = (take: OpenFile, trouble?: DatabaseTrouble) =>
  take(
    "/messages.db",
    (db) => {
      migrate(db, messageSchema);
      if (db.selectValue("pragma application_id") === repairedFileMark) db.exec(fetchAgain);
    },
    trouble,
  );
