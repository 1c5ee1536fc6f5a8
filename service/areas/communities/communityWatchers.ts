import { isAppUser } from "../../world/accounts";
import { groups } from "../chat/groups";
import { sendCommand } from "../chat/messages";

/** The users who loaded a page of a family or group since they were last notified, by its id. */
const known = new Map<number, Set<number>>();

/** Notifies open pages of changes that no message in the chat tells. */
export const communityWatchers = {
  add(id: number, { uid }: { uid: number }) {
    if (isAppUser(uid)) known.set(id, (known.get(id) ?? new Set()).add(uid));
  },
  /** Notifies users with an open page, once until they load the page again. With `about`, only that user and managers. */
  tell(id: number, about?: number) {
    const own = known.get(id) ?? new Set();
    for (const uid of [...own]) {
      if (about !== undefined && uid !== about && !groups.mayManage(id, uid)) continue;
      own.delete(uid);
      sendCommand(uid, "group.change", {});
    }
  },
};
