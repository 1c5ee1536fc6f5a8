import type { JubenStep } from "../../../../wire/juben";
import type { PhasedGameState } from "../../room/PhasedGame";

/** The step that players are in. */
export type Phase = "wait" | JubenStep | "voteResult";

/** The player of a role. */
export interface CastMember {
  uid: number;
  position: number;
  isReady: boolean;
  /** Whether he has finished the running step. */
  isDone: boolean;
  /** How many of his texts a simulated player has said in it. */
  said?: number;
  /** Clues that he put aside. */
  collected: number[];
  /** The options that he chose, by question. */
  votes: Record<number, number[]>;
}

export interface FoundClue {
  clue: number;
  /** The id of the role that found it. */
  by: number;
  isPublic: boolean;
  /** Secret name of the clue's picture. */
  code: string;
}

/** The stored state of the script game. */
export interface JubenGameState extends PhasedGameState {
  phase: Phase;
  jid: number;
  /** The players by role, in the script's order. */
  parts: CastMember[];
  found: FoundClue[];
}

export const freePart = (): CastMember => ({ uid: 0, position: -1, isReady: false, isDone: false, collected: [], votes: {} });
