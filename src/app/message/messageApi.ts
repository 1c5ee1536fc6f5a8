import { fleetStarts } from "../../../wire/communities";
import { oneOf, toInt, toMap } from "../../base/read";
import { ask } from "../../base/requests/ask";

/** The family that people ask to join, by its group, and how many new fans there are. */
export async function loadRedpoints(signal: AbortSignal) {
  const { fleet, follow } = toMap(await ask("friend/hasMessageRedpointV2", { signal }));
  return { fleet: toInt(fleet), follow: toInt(follow) };
}

/** What stands between the user and a family of his own. */
export async function askFleetStart() {
  const { type, groupId } = toMap(await ask("fleet/start", { query: { v: 1 } }));
  return { type: oneOf(fleetStarts, type), groupId: toInt(groupId) };
}
