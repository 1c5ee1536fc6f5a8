import { toMap } from "../base/read";
import { ask } from "../base/requests/ask";
import { inOne } from "./inOne";
import { loadStates } from "./statesApi";
import { UserInfo } from "./UserInfo";

async function loadProfile(type: "private" | "group", uid: number) {
  const profile = await ask("cloud/profile/", { query: { type, uid, version: 1 } });
  return UserInfo.fromJson({ ...toMap(profile), uid });
}

/** A list draws many at once: they come with one answer, which also says who is there. */
const loadPerson = inOne(async (uids: number[]) => {
  const [uid = 0] = uids;
  const names = uids.length > 1 ? (await loadStates(uids)).names : [await loadProfile("private", uid)];
  return new Map(names.map((name) => [name.uid, name]));
});

export const loadName = (type: "private" | "group", uid: number) =>
  type === "private" ? loadPerson(uid) : loadProfile("group", uid);
