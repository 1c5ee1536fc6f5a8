import { type Asks, flag, id, number, one, type QuestionsOf, type Serial, serial } from "./questions";
import type { Flag } from "./room";

export const underPhases = ["wait", "send", "ready", "desc", "vote", "result", "end"] as const;
export type UnderPhase = (typeof underPhases)[number];

export const underSides = ["populace", "under"] as const;
export type UnderSide = (typeof underSides)[number];

/** Who was voted out has lost. */
export const underRoles = ["none", "populace", "under", "populace_loser", "under_loser"] as const;
export type UnderRole = (typeof underRoles)[number];

/** How a vote ends. "pk": equals speak again. "drop": equals after that stay. "none": nobody has voted. */
export const underOutcomes = ["loser", "pk", "drop", "none"] as const;
export type UnderOutcome = (typeof underOutcomes)[number];

/** The operations by which a room tells of it. */
export const underNews = [
  "game.under.send",
  "game.under.ready",
  "game.under.desc",
  "game.under.vote",
  "game.under.continue",
  "game.under.end",
] as const;
export type UnderNews = (typeof underNews)[number];

/** What the undercover game adds to a room. */
export interface UnderConfig {
  un_state: UnderPhase;
  /** Rounds before this one. */
  un_count: number;
  /** The seat of who describes now, or -1. */
  un_current: number;
  /** With turns and times. */
  un_strict: Flag;
}

/** And to a seat. */
export interface UnderSeat {
  /** The game's number, 0 for who does not play. */
  un_aid: Serial;
  /** The player whose seat it is while he is away. */
  un_origin: number;
  un_role: UnderRole;
  /** 1 may vote, 2 may be voted for, 3 both. */
  un_enable: 0 | 1 | 2 | 3;
  /** For which seat he voted, or -1. */
  un_vote: number;
  un_admin: Flag;
}

/** What players do. Each can be asked for with a word (`once`), and is then done once however often it comes. */
export type UnderAct = `roomunder/${"setState" | "pass" | "end" | "setadmin" | "change" | "setVote"}`;

export const questions = () => {
  const game = { rid: id };
  return {
    /** Deals the words, opens the vote, or closes it. */
    "roomunder/setState": { ...game, uid: id, state: one("send", "vote", "result") },
    "roomunder/pass": game,
    "roomunder/end": { ...game, aid: serial },
    "roomunder/setadmin": { ...game, position: number },
    "roomunder/change": { ...game, fun_mode: flag },
    "roomunder/setVote": { ...game, position: number },
    "roomunder/getText": { ...game, aid: serial },
  } satisfies Asks;
};

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "roomunder/setState": Nothing;
    "roomunder/pass": Nothing;
    "roomunder/end": Nothing;
    "roomunder/setadmin": Nothing;
    "roomunder/change": Nothing;
    "roomunder/setVote": Nothing;
    /** The asking player's own word. */
    "roomunder/getText": string;
  }
}
