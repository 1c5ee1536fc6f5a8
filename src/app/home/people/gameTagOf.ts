import type { ListedPerson } from "../../../base/managers";
import { Util } from "../../../base/phone/Util";
import { R } from "./R";

/** The game that a person plays in a room, or wants to play. */
export function gameTagOf({ inRoom, roomGame, skill }: ListedPerson): { label: string; game: string } | undefined {
  if (inRoom > 0) return { label: R.string("playing"), game: roomGame };
  if (!skill.name || Util.unverifiedSkill(skill.pid)) return undefined;
  return { label: R.string(skill.isOffered ? "want_to_be_invited" : "want_to_play"), game: skill.name };
}
