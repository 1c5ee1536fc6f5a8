import type { JubenStep } from "../../../../wire/juben";
import type { PhasedGameState } from "../../room/PhasedGame";

/** The step that players are in. */
export type Phase = "wait" | JubenStep | "voteResult";

/** Who plays a role. */
export interface CastMember {
  uid: number;
  position: number;
  isReady: boolean;
  /** With the running step. */
  isDone: boolean;
  /** So many of his lines somebody simulated has said in it. */
  said?: number;
  /** Clues that he put aside. */
  collected: number[];
  /** The options that he chose, by question. */
  votes: Record<number, number[]>;
}

export interface FoundClue {
  clue: number;
  /** By the role. */
  by: number;
  isPublic: boolean;
  /** Whoever knows it sees the clue's picture. */
  code: string;
}

/** What the game remembers. */
export interface JubenGameState extends PhasedGameState {
  phase: Phase;
  jid: number;
  /** By role, in the script's order. */
  parts: CastMember[];
  found: FoundClue[];
}

export const freePart = (): CastMember => ({ uid: 0, position: -1, isReady: false, isDone: false, collected: [], votes: {} });
