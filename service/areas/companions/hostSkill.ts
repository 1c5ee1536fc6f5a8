import { accounts } from "../../world/accounts";
import type { Room } from "../room/Room";
import { roomConfigProviders } from "../room/state";
import { offeredSkillsOf } from "./companionSkills";

/** The skill that fits each kind of room. */
const subjects: Record<string, number> = { king: 2, chook: 6, guess: 4, joy: 7, radio: 8 };

/** The skill of a room's host that visitors are offered, or 0. In rooms for the undercover game any skill fits. */
function hostSkill({ config: { type, types }, list: [host] }: Room): number {
  const kind = type || types;
  const subject = subjects[kind];
  const who = (subject || kind === "under") && host?.uid ? accounts.get(host.uid) : undefined;
  const craft = who && offeredSkillsOf(who).find(({ cid }) => !subject || cid === subject);
  return craft?.cid ?? 0;
}

roomConfigProviders.push((room) => ({ cid: hostSkill(room) }));
