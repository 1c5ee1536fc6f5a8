import { type UnderConfig, type UnderSeatFields, underPhases, underRoles } from "../../../../../wire/under";
import { toBool, toInt, toSerial } from "../../../../base/read";
import { gameFieldsOf, type RoomConfig, type RoomPosition, toName } from "../../session/records";

export function readUnderRecord(config: RoomConfig | undefined) {
  const { un_state, un_count, un_current, un_strict } = gameFieldsOf<UnderConfig>(config);
  const phase = toName(underPhases, un_state, "wait");
  return {
    phase,
    isRunning: phase !== "wait" && phase !== "end",
    /** The current round, counted from 1. */
    round: toInt(un_count) + 1,
    /** The seat of the player who describes now, or -1. */
    current: toInt(un_current, -1),
    strict: toBool(un_strict),
  };
}
export type UnderRecord = ReturnType<typeof readUnderRecord>;

export function readUnderPlayer(seat: RoomPosition) {
  const { un_aid, un_origin, un_role, un_enable, un_vote, un_admin } = gameFieldsOf<UnderSeatFields>(seat);
  const enable = toInt(un_enable);
  const origin = toInt(un_origin);
  const role = toName(underRoles, un_role, "none");
  return {
    aid: toSerial(un_aid),
    /** The user on this seat, or the player who has left it during the game. */
    uid: seat.uid || origin,
    role,
    isOut: role.endsWith("_loser"),
    mayVote: enable === 1 || enable === 3,
    mayBeVoted: enable === 2 || enable === 3,
    /** The seat that the player has voted for, or -1. */
    vote: toInt(un_vote, -1),
    isAdmin: toBool(un_admin),
  };
}
export type UnderPlayer = ReturnType<typeof readUnderPlayer>;
