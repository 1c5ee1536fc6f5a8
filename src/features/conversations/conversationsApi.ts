import { ask } from "../../base/ask";
import { toInt, toItems, toList, toMap } from "../../base/read";
import { readUserConfig } from "../../base/UserConfig";
import { UserInfo } from "../../link/UserInfo";

/** Whose messages are no strangers'. */
export const loadFamiliar = async (signal: AbortSignal) =>
  toList(await ask("friend/familiar", { form: {}, signal })).flatMap((uid) => toInt(uid) || []);

/** Who is there, in which room, and how everybody is called. */
export async function loadStates(uids: readonly number[], signal: AbortSignal) {
  const { config, users } = toMap(await ask("cloud/all", { form: { uids: uids.join() }, signal }));
  return { states: toItems(config, readUserConfig), names: toItems(users, UserInfo.fromJson) };
}
