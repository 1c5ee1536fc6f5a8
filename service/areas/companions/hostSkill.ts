import { accounts } from "../../world/accounts";
import type { Room } from "../room/Room";
import { craftsOf } from "./crafts";

/** What rooms of these kinds are about. */
const subjects: Record<string, number> = { king: 2, chook: 6, joy: 7, radio: 8 };

/** The skill that a room's host offers to who listens there; 0 for none. */
export function hostSkill({ config: { type, types }, list: [host] }: Room): number {
  const skill = subjects[type || types] ?? 0;
  const who = skill && host?.uid ? accounts.get(host.uid) : undefined;
  return who && craftsOf(who).some(({ cid }) => cid === skill) ? skill : 0;
}
