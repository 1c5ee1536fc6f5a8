import type { JubenStep } from "../../../../wire/juben";
import type { PhasedGameState } from "../../room/PhasedGame";

/** The step that players are in. */
export type Phase = "wait" | JubenStep | "voteResult";

/** The player of a role. */
export interface CastMember {
  uid: number;
  position: number;
  isReady: boolean;
  /** Whether the player has finished the running step. */
  isDone: boolean;
  /** How many texts a simulated player has said in the running step. */
  said?: number;
  /** Ids of the clues in the player's own collection. */
  collected: number[];
  /** The options that the player chose, by question. */
  votes: Record<number, number[]>;
}

export interface FoundClue {
  clue: number;
  /** The id of the role that found the clue. */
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

export const emptyCastMember = (): CastMember => ({
  uid: 0,
  position: -1,
  isReady: false,
  isDone: false,
  collected: [],
  votes: {},
});
