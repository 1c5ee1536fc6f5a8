import { accounts } from "../../world/accounts";
import type { Room } from "../room/Room";
import { roomConfigProviders } from "../room/state";
import { offeredSkillsOf } from "./companionSkills";

/** What rooms of these kinds are about. */
const subjects: Record<string, number> = { king: 2, chook: 6, guess: 4, joy: 7, radio: 8 };

/** The skill that a room's host offers to who listens there; 0 for none. No skill is about the undercover game: any will do. */
function hostSkill({ config: { type, types }, list: [host] }: Room): number {
  const kind = type || types;
  const subject = subjects[kind];
  const who = (subject || kind === "under") && host?.uid ? accounts.get(host.uid) : undefined;
  const craft = who && offeredSkillsOf(who).find(({ cid }) => !subject || cid === subject);
  return craft?.cid ?? 0;
}

roomConfigProviders.push((room) => ({ cid: hostSkill(room) }));
