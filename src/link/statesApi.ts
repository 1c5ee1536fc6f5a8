import { toItems, toMap } from "../base/read";
import { ask } from "../base/requests/ask";
import { states } from "./States";
import { readUserConfig } from "./UserConfig";
import { UserInfo } from "./UserInfo";

/** Who is there, in which room, and how everybody is called. */
export async function loadStates(uids: readonly number[], signal?: AbortSignal) {
  const { config, users } = toMap(await ask("cloud/all", { form: { uids }, signal }));
  const found = toItems(config, readUserConfig);
  states.learn(found);
  return { states: found, names: toItems(users, UserInfo.fromJson) };
}
