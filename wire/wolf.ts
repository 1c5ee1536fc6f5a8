import { flag, id, number, optionalField, type RequestFieldsOf, type RequestSchema, type Serial, serial } from "./requestSchema";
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

/** The winner, as the end of the game names it. */
export const wolfWinners = ["goodCamp", "badCamp", "draw"] as const;
export type WolfWinner = (typeof wolfWinners)[number];

/** The fields that the werewolf game adds to a room's configuration. */
export interface WolfConfig {
  wo_state: WolfPhase;
  /** The day. 0: the first night. */
  wo_count: number;
  /** 1: with a guard, 2: with a hunter, 0: not chosen yet. */
  wo_mode: 0 | 1 | 2;
  /** The end of this phase, in seconds. */
  counter: number;
}

/** The fields that the werewolf game adds to a seat. */
export interface WolfSeatFields {
  /** The player to whom the seat belongs, also while he is away. */
  wo_origin: number;
  /** "none" if this user may not know it. */
  wo_role: WolfRole | "none";
  /** The game's id. */
  wo_aid: Serial;
  wo_isDead: Flag;
}

/** A player, as others can choose him. */
export interface WolfPlayer {
  position: number;
  role: WolfRole | "none";
  origin: string;
}

/** The players' actions. Each may carry a `once` id, so that it is done only once however often it is sent. */
export type WolfActionPath = `roomwolf/${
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
  /** `cuid`: the target. */
  const aimed = { ...game, cuid: id };
  /** `count`: the day for which the action is meant. */
  const daily = { ...aimed, count: number };
  return {
    /** `m`: the new `wo_mode`. */
    "roomwolf/setMode": { ...game, m: number, v: optionalField(number) },
    "roomwolf/start": game,
    "roomwolf/end": { ...game, aid: serial },
    "roomwolf/pass": game,
    "roomwolf/wolfExplode": game,
    "roomwolf/vote": { ...daily, isVote: flag },
    "roomwolf/guardRole": daily,
    /** `isKill` false: takes the choice back. */
    "roomwolf/wolfKill": { ...daily, isKill: flag },
    "roomwolf/seerRole": aimed,
    "roomwolf/antidote": aimed,
    "roomwolf/poison": aimed,
    "roomwolf/gun": aimed,
  } satisfies RequestSchema;
};

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./once" {
  interface GameActionPaths extends Record<WolfActionPath, true> {}
}

declare module "./room" {
  interface GameOperations extends Record<`game.wolf.${WolfPhase}`, true> {}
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
    /** The role that the seer sees. */
    "roomwolf/seerRole": { role: { position: number; role: WolfRole } };
    "roomwolf/antidote": Nothing;
    "roomwolf/poison": Nothing;
    "roomwolf/gun": Nothing;
  }
}
