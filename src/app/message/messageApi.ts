import { familyEligibilities } from "../../../wire/communities";
import { oneOf, toInt, toObject } from "../../base/read";
import { ask } from "../../base/requests/ask";
import type { SafePromise } from "../../toolkit/SafePromise";

/** Loads the id of the user's family if it has applicants, else 0, and the number of new fans. */
export async function loadMessageHints(signal: AbortSignal) {
  const { fleet, follow } = toObject(await ask("friend/hasMessageRedpointV2", { signal }));
  return { fleet: toInt(fleet), follow: toInt(follow) };
}

/** Tells the service that the user has seen the new fans. May fail, as loading the list of fans tells it as well. */
export const markFansSeen = (): SafePromise<unknown> => ask("friend/data", { form: { type: "fans" } }).catch(() => {});

/** Asks what the user still needs to found a family. */
export async function loadFamilyEligibility() {
  const { type, groupId } = toObject(await ask("fleet/start", { query: { v: 1 } }));
  return { type: oneOf(familyEligibilities, type), groupId: toInt(groupId) };
}
