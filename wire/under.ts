import type { Flag } from "./room";

export type UnderPhase = "wait" | "send" | "ready" | "desc" | "vote" | "result" | "end";
export type UnderRole = "none" | "populace" | "under" | "populace_loser" | "under_loser";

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
  un_aid: number;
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
