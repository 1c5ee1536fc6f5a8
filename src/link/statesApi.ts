import { toItems, toObject } from "../base/read";
import { ask } from "../base/requests/ask";
import { userStates } from "./States";
import { readUserPresence, type UserConfig } from "./UserConfig";
import { UserInfo } from "./UserInfo";

/** The state of an offline user. Some services leave offline users out of their response. */
const away = (uid: number): UserConfig => ({ uid, online: false, room: 0, roomicon: "", prefix: "" });

/** Loads whether users are online, in which rooms they are, and their names. */
export async function loadUserStates(uids: readonly number[], signal?: AbortSignal) {
  if (!uids.length) return { states: [], names: [] };
  const { config, users } = toObject(await ask("cloud/all", { form: { uids }, signal }));
  const found = new Map(toItems(config, readUserPresence).map((state) => [state.uid, state]));
  const all = uids.map((uid) => found.get(uid) ?? away(uid));
  userStates.update(all);
  return { states: all, names: toItems(users, UserInfo.fromJson) };
}
