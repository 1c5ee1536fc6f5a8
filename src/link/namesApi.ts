import { toObject } from "../base/read";
import { ask } from "../base/requests/ask";
import { batchRequests } from "./batchRequests";
import { loadUserStates } from "./statesApi";
import { UserInfo } from "./UserInfo";

async function loadProfile(type: "private" | "group", uid: number) {
  const profile = await ask("cloud/profile/", { query: { type, uid, version: 1 } });
  return UserInfo.fromJson({ ...toObject(profile), uid });
}

/**
 * Loads users' names, many with one request, which also tells who is online. Users missing in its response are requested one by
 * one.
 */
const loadPerson = batchRequests(async (uids: number[]) => {
  const { names } = uids.length > 1 ? await loadUserStates(uids) : { names: [] };
  const found = new Map(names.map((name) => [name.uid, name]));
  const others = uids.filter((uid) => !found.has(uid)).map((uid) => loadProfile("private", uid));
  for (const other of await Promise.allSettled(others)) if (other.status === "fulfilled") found.set(other.value.uid, other.value);
  return found;
});

export const loadName = (type: "private" | "group", uid: number) =>
  type === "private" ? loadPerson(uid) : loadProfile("group", uid);
