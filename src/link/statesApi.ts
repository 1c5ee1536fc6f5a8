import { toItems, toMap } from "../base/read";
import { ask } from "../base/requests/ask";
import { states } from "./States";
import { readUserConfig, type UserConfig } from "./UserConfig";
import { UserInfo } from "./UserInfo";

/** Many services name only those who are there. */
const away = (uid: number): UserConfig => ({ uid, online: false, room: 0, roomicon: "", prefix: "" });

/** Who is there, in which room, and how everybody is called. */
export async function loadStates(uids: readonly number[], signal?: AbortSignal) {
  if (!uids.length) return { states: [], names: [] };
  const { config, users } = toMap(await ask("cloud/all", { form: { uids }, signal }));
  const found = new Map(toItems(config, readUserConfig).map((state) => [state.uid, state]));
  const all = uids.map((uid) => found.get(uid) ?? away(uid));
  states.learn(all);
  return { states: all, names: toItems(users, UserInfo.fromJson) };
}
