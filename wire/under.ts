import { enumOf, flag, id, number, type RequestFieldsOf, type RequestSchema, type Serial, serial } from "./requestSchema";
import type { Flag } from "./room";

export const underPhases = ["wait", "send", "ready", "desc", "vote", "result", "end"] as const;
export type UnderPhase = (typeof underPhases)[number];

export const underSides = ["populace", "under"] as const;
export type UnderSide = (typeof underSides)[number];

/** The roles. A player who was voted out becomes a loser. */
export const underRoles = ["none", "populace", "under", "populace_loser", "under_loser"] as const;
export type UnderRole = (typeof underRoles)[number];

/** The results of a vote. "pk": a tie, whose players speak again. "drop": a second tie, nobody leaves. "none": no votes. */
export const underOutcomes = ["loser", "pk", "drop", "none"] as const;
export type UnderOutcome = (typeof underOutcomes)[number];

/** The room operations that announce the game's steps. */
export const underOperations = [
  "game.under.send",
  "game.under.ready",
  "game.under.desc",
  "game.under.vote",
  "game.under.continue",
  "game.under.end",
] as const;
export type UnderOperation = (typeof underOperations)[number];

/** The fields that the undercover game adds to a room's configuration. */
export interface UnderConfig {
  un_state: UnderPhase;
  /** The number of finished rounds. */
  un_count: number;
  /** The seat of the player who describes his word now, or -1. */
  un_current: number;
  /** 1: players speak in turns and have limited time. */
  un_strict: Flag;
}

/** The fields that the undercover game adds to a seat. */
export interface UnderSeatFields {
  /** The game's id, or "" if nobody plays on this seat. */
  un_aid: Serial;
  /** The player to whom the seat belongs, also while he is away. */
  un_origin: number;
  un_role: UnderRole;
  /** 1: can vote, 2: can be voted for, 3: both. */
  un_enable: 0 | 1 | 2 | 3;
  /** The seat that the player has voted for, or -1. */
  un_vote: number;
  un_admin: Flag;
}

/** The players' actions. Each may carry a `once` id, so that it is done only once however often it is sent. */
export type UnderActionPath = `roomunder/${"setState" | "pass" | "end" | "setadmin" | "change" | "setVote"}`;

export const questions = () => {
  const game = { rid: id };
  return {
    /** `state`: "send" deals the words, "vote" opens the vote, "result" closes it. */
    "roomunder/setState": { ...game, uid: id, state: enumOf("send", "vote", "result") },
    "roomunder/pass": game,
    "roomunder/end": { ...game, aid: serial },
    "roomunder/setadmin": { ...game, position: number },
    "roomunder/change": { ...game, fun_mode: flag },
    "roomunder/setVote": { ...game, position: number },
    "roomunder/getText": { ...game, aid: serial },
  } satisfies RequestSchema;
};

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./once" {
  interface GameActionPaths extends Record<UnderActionPath, true> {}
}

declare module "./room" {
  interface GameOperations extends Record<UnderOperation, true> {}
}

declare module "./replies" {
  interface Replies {
    "roomunder/setState": Nothing;
    "roomunder/pass": Nothing;
    "roomunder/end": Nothing;
    "roomunder/setadmin": Nothing;
    "roomunder/change": Nothing;
    "roomunder/setVote": Nothing;
    /** The requesting player's own word. */
    "roomunder/getText": string;
  }
}
