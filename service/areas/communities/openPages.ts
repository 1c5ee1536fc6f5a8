import { isAppUser } from "../../world/accounts";
import { groups } from "../chat/groups";
import { sendCommand } from "../chat/messages";

/** By family or group: who has seen a page of it since he was told of a change. */
const known = new Map<number, Set<number>>();

/** Pages that lie open hear what no line in the chat tells. */
export const openPages = {
  add(id: number, { uid }: { uid: number }) {
    if (isAppUser(uid)) known.set(id, (known.get(id) ?? new Set()).add(uid));
  },
  /** Whoever still looks asks anew, and so hears of the next change, too. What is about one person concerns him and the managers. */
  tell(id: number, about?: number) {
    const own = known.get(id) ?? new Set();
    for (const uid of [...own]) {
      if (about !== undefined && uid !== about && !groups.mayManage(id, uid)) continue;
      own.delete(uid);
      sendCommand(uid, "group.change", {});
    }
  },
};
