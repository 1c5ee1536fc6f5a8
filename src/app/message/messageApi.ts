import { fleetStarts } from "../../../wire/communities";
import { oneOf, toInt, toObject } from "../../base/read";
import { ask } from "../../base/requests/ask";
import type { SafePromise } from "../../toolkit/SafePromise";

/** The family that people ask to join, by its group, and how many new fans there are. */
export async function loadRedpoints(signal: AbortSignal) {
  const { fleet, follow } = toObject(await ask("friend/hasMessageRedpointV2", { signal }));
  return { fleet: toInt(fleet), follow: toInt(follow) };
}

/** Tells the service that the user has seen that there are new fans. Without an answer, opening their list tells it too. */
export const seeFans = (): SafePromise<unknown> => ask("friend/data", { form: { type: "fans" } }).catch(() => {});

/** What stands between the user and a family of his own. */
export async function askFleetStart() {
  const { type, groupId } = toObject(await ask("fleet/start", { query: { v: 1 } }));
  return { type: oneOf(fleetStarts, type), groupId: toInt(groupId) };
}
