/*
 * Names the game's phase for the table and tells whether its seconds are shown.
 */
import type { WolfPhase } from "../../../../../wire/wolf";
import { R } from "./R";
import type { WolfRecord } from "./records";

export function phaseName({ phase, isNight, count }: Pick<WolfRecord, "phase" | "isNight" | "count">): string {
  if (phase === "wait" || phase === "gameEnd") return R.string("room_ready_step");
  if (phase === "getRole" || phase === "publishRole") return R.string("room_grab_identity");
  // The count is 0 in the first night only, so 0 and 2 give different texts. Phases of the night
  // must be caught before the last line, which would name them as days.
  if (isNight) return R.string(count ? "room_day_night" : "room_first_night");
  return phase === "end" ? R.string("end") : R.string("room_some_day", count);
}

/**
 * A phase that is not listed here shows its seconds, and that includes any phase added later.
 */
const timeless: WolfPhase[] = [
  "wait",
  "night",
  "daytime",
  "daytimeStartVote",
  "daytimeDesc",
  "daytimeLastWords",
  "gameEnd",
  "end",
];

/** Whether the phase's seconds stand above the seats. */
export const showsTime = (phase: WolfPhase) => !timeless.includes(phase);
