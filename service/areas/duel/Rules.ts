/** Who moves first is 0. */
export type PlayerIndex = 0 | 1;
/** The winner, or 2 when nobody won. */
export type DuelOutcome = PlayerIndex | 2;

/**
 * A small game for two, who move in turn. The service judges by it, and each page shows its player's own move by it
 * before the answer is there, if no luck has a part in it. All that happened is the list of moves.
 */
export interface Rules<Move> {
  /** For each move. */
  seconds: number;
  /** The move that somebody's wish makes; nothing where the rules forbid it. */
  judge(moves: readonly Move[], wish: unknown): Move | undefined;
  /** Luck has a part in each move: only the service knows what a wish makes. */
  hasLuck?: true;
  /** What counts when the time of a move is over. Without it that loses the game. */
  late?: Move;
  /** Nothing while the game goes on. */
  outcome(moves: readonly Move[]): DuelOutcome | undefined;
  /** What a simulated player wishes. `next` gives numbers from 0 to 1. */
  think(moves: readonly Move[], next: () => number): unknown;
}

export const turnOf = (moves: readonly unknown[]) => (moves.length % 2) as PlayerIndex;

/** What a page is told whenever something changes. */
export interface BoardState {
  moves: unknown[];
  /** Seconds left for the move that is awaited. */
  left: number;
  outcome?: DuelOutcome | undefined;
  /** It did not end by the rules: somebody went away, or let his time pass. */
  why?: "left" | "late" | undefined;
  /** The other one's line is cut. */
  isAlone: boolean;
}

/** What a page says. A move names how many were there before it, so that one that is sent again counts once. */
export type DuelBoardMessage = { uid: number; token: string } | { at: number; wish: unknown } | { alive: true };
