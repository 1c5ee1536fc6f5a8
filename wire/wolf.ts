import { type Asks, flag, id, maybe, number, type QuestionsOf, type Serial, serial } from "./questions";
import type { Flag } from "./room";

export const wolfRoles = ["popular", "wolf", "witch", "seer", "hunter", "guard"] as const;
export type WolfRole = (typeof wolfRoles)[number];

export const wolfPhases = [
  "wait",
  "getRole",
  "publishRole",
  "night",
  "nightAction",
  "nightActionKilling",
  "nightAntidote",
  "nightPoison",
  "daytime",
  "daytimePublishDead",
  "daytimeGun",
  "daytimeLastWords",
  "daytimeDesc",
  "daytimeWolfExplode",
  "daytimeStartVote",
  "daytimeVote",
  "daytimeVoteResult",
  "daytimePK",
  "gameEnd",
  "end",
] as const;
export type WolfPhase = (typeof wolfPhases)[number];

/** Who has won, as the end tells it. */
export const wolfWinners = ["goodCamp", "badCamp", "draw"] as const;
export type WolfWinner = (typeof wolfWinners)[number];

/** What the werewolf game adds to a room. */
export interface WolfConfig {
  wo_state: WolfPhase;
  /** The day; 0 is the first night. */
  wo_count: number;
  /** 1 with a guard, 2 with a hunter, 0 while nobody has chosen. */
  wo_mode: 0 | 1 | 2;
  /** When players' time for this phase is over, in seconds. */
  counter: number;
}

/** And to a seat. */
export interface WolfSeat {
  /** The player whose seat it is, also while he is away. */
  wo_origin: number;
  /** As far as this phone may know it. */
  wo_role: WolfRole | "none";
  /** The game's number. */
  wo_aid: Serial;
  wo_isDead: Flag;
}

/** A player as others may choose him. */
export interface WolfPlayer {
  position: number;
  role: WolfRole | "none";
  origin: string;
}

/** What players do. Each can be asked for with a word (`once`), and is then done once however often it comes. */
export type WolfAct = `roomwolf/${
  | "setMode"
  | "start"
  | "end"
  | "pass"
  | "wolfExplode"
  | "vote"
  | "guardRole"
  | "wolfKill"
  | "antidote"
  | "poison"
  | "gun"}`;

export const questions = () => {
  const game = { rid: id };
  /** At whom it is aimed. */
  const aimed = { ...game, cuid: id };
  /** The day for which it is meant. */
  const daily = { ...aimed, count: number };
  return {
    /** `m`: as `wo_mode`. */
    "roomwolf/setMode": { ...game, m: number, v: maybe(number) },
    "roomwolf/start": game,
    "roomwolf/end": { ...game, aid: serial },
    "roomwolf/pass": game,
    "roomwolf/wolfExplode": game,
    "roomwolf/vote": { ...daily, isVote: flag },
    "roomwolf/guardRole": daily,
    /** Without `isKill` he takes it back. */
    "roomwolf/wolfKill": { ...daily, isKill: flag },
    "roomwolf/seerRole": aimed,
    "roomwolf/antidote": aimed,
    "roomwolf/poison": aimed,
    "roomwolf/gun": aimed,
  } satisfies Asks;
};

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "roomwolf/setMode": Nothing;
    "roomwolf/start": Nothing;
    "roomwolf/end": Nothing;
    "roomwolf/pass": Nothing;
    "roomwolf/wolfExplode": Nothing;
    "roomwolf/vote": Nothing;
    "roomwolf/guardRole": Nothing;
    "roomwolf/wolfKill": Nothing;
    /** What the seer sees. */
    "roomwolf/seerRole": { role: { position: number; role: WolfRole } };
    "roomwolf/antidote": Nothing;
    "roomwolf/poison": Nothing;
    "roomwolf/gun": Nothing;
  }
}
