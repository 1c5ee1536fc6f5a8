import type { UnderConfig, UnderPhase, UnderSeat } from "../../../../../wire/under";
import { toBool, toInt } from "../../../../base/read";
import { type RoomConfig, type RoomPosition, toName, wordsOf } from "../../session/records";

const phases: UnderPhase[] = ["wait", "send", "ready", "desc", "vote", "result", "end"];
const roles = ["None", "Populace", "Under", "Under_Loser", "Populace_Loser"] as const;

export function readGame(config: RoomConfig | undefined) {
  const { un_state, un_count, un_current, un_strict } = wordsOf<UnderConfig>(config);
  const phase = toName(phases, un_state, "wait");
  return {
    phase,
    isRunning: phase !== "wait" && phase !== "end",
    /** From one. */
    round: toInt(un_count) + 1,
    /** The seat of who describes now, or -1. */
    current: toInt(un_current, -1),
    strict: toBool(un_strict),
  };
}
export type Game = ReturnType<typeof readGame>;

export function readPlayer(seat: RoomPosition) {
  const { un_aid, un_origin, un_role, un_enable, un_vote, un_admin } = wordsOf<UnderSeat>(seat);
  const enable = toInt(un_enable);
  const origin = toInt(un_origin);
  const role = toName(roles, un_role, "None");
  return {
    aid: toInt(un_aid),
    /** Also who has left his seat while the game runs. */
    uid: seat.uid || origin,
    role,
    isOut: role.endsWith("_Loser"),
    mayVote: enable === 1 || enable === 3,
    mayBeVoted: enable === 2 || enable === 3,
    /** For which seat, or -1. */
    vote: toInt(un_vote, -1),
    isAdmin: toBool(un_admin),
  };
}
export type Player = ReturnType<typeof readPlayer>;
