import type { WolfPhase } from "../../../../wire/wolf";

/** Lengths of the phases in seconds, as players see them. */
export const wolfTimes: Record<Exclude<WolfPhase, "wait">, number> = {
  getRole: 10,
  publishRole: 6,
  night: 2,
  nightAction: 30,
  nightActionKilling: 30,
  nightAntidote: 15,
  nightPoison: 10,
  daytime: 2,
  daytimePublishDead: 5,
  daytimeGun: 17,
  daytimeLastWords: 30,
  daytimeDesc: 45,
  daytimeWolfExplode: 5,
  daytimeStartVote: 2,
  daytimeVote: 15,
  daytimeVoteResult: 6,
  daytimePK: 5,
  gameEnd: 2,
  end: 15,
};

const exact: WolfPhase[] = ["wait", "daytimeDesc", "daytimeLastWords", "end"];

/** Seconds that are added to a phase, because some choices are sent only when the countdown has reached 0. */
export const graceOf = (phase: WolfPhase) => (exact.includes(phase) ? 0 : 2);
