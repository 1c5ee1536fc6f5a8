import { toItems, toObject } from "../base/read";
import { ask } from "../base/requests/ask";
import { userStates } from "./States";
import { readUserPresence, type UserConfig } from "./UserConfig";
import { UserInfo } from "./UserInfo";

/** Many services name only those who are there. */
const away = (uid: number): UserConfig => ({ uid, online: false, room: 0, roomicon: "", prefix: "" });

/** Who is there, in which room, and how everybody is called. */
export async function loadUserStates(uids: readonly number[], signal?: AbortSignal) {
  if (!uids.length) return { states: [], names: [] };
  const { config, users } = toObject(await ask("cloud/all", { form: { uids }, signal }));
  const found = new Map(toItems(config, readUserPresence).map((state) => [state.uid, state]));
  const all = uids.map((uid) => found.get(uid) ?? away(uid));
  userStates.update(all);
  return { states: all, names: toItems(users, UserInfo.fromJson) };
}
