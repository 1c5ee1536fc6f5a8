import { type WolfConfig, type WolfSeatFields, wolfPhases } from "../../../../../wire/wolf";
import { toBool, toInt, toSerial } from "../../../../base/read";
import { gameFieldsOf, type RoomConfig, type RoomPosition, toName } from "../../session/records";
import { toRole } from "./roles";

export function readWolfRecord(config: RoomConfig | undefined) {
  const { wo_state, wo_count, wo_mode } = gameFieldsOf<WolfConfig>(config);
  const told = toName(wolfPhases, wo_state, "wait");
  const phase = told === "nightActionKilling" ? "nightAction" : told; // a wolf has chosen, and the phase goes on
  return {
    phase,
    isRunning: phase !== "wait" && phase !== "end",
    isNight: phase.startsWith("night"),
    /** Whether players speak in turn in this phase. */
    isSpeech: phase === "daytimeDesc" || phase === "daytimeLastWords",
    /** The day; 0 is the first night. */
    count: toInt(wo_count, 1),
    /** 1: with a guard, 2: with a hunter, 0: not chosen yet. */
    mode: toInt(wo_mode),
  };
}
export type WolfRecord = ReturnType<typeof readWolfRecord>;

export function readWolfPlayer(seat: Pick<RoomPosition, "data">) {
  const { wo_origin, wo_role, wo_aid, wo_isDead } = gameFieldsOf<WolfSeatFields>(seat);
  return {
    /** The player to whom the seat belongs in the game, also while he is away. */
    origin: toInt(wo_origin),
    role: toRole(wo_role),
    aid: toSerial(wo_aid),
    isDead: toBool(wo_isDead),
  };
}
export type WolfPlayer = ReturnType<typeof readWolfPlayer>;
