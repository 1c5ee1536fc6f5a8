/** The index of a player. 0 moves first. */
export type PlayerIndex = 0 | 1;
/** The winner; 2: a draw. */
export type DuelOutcome = PlayerIndex | 2;

/**
 * The rules of a game in which two move in turn. Its whole state is the list of moves. The pages use them, too, to show the
 * player's own move before the response.
 */
export interface Rules<Move> {
  /** The time for each move. */
  seconds: number;
  /** Turns a player's input into a move; undefined if the rules forbid it. */
  judge(moves: readonly Move[], wish: unknown): Move | undefined;
  /** Whether moves depend on luck, so that only the service knows what an input leads to. */
  hasLuck?: true;
  /** The move that counts when a player's time is over. Without it he loses the game. */
  late?: Move;
  /** The result; undefined while the game goes on. */
  outcome(moves: readonly Move[]): DuelOutcome | undefined;
  /** The input of a simulated player. `next` returns random numbers from 0 to 1. */
  think(moves: readonly Move[], next: () => number): unknown;
}

export const turnOf = (moves: readonly unknown[]) => (moves.length % 2) as PlayerIndex;

/** The state that the pages get with each change. */
export interface BoardState {
  moves: unknown[];
  /** Seconds left for the next move. */
  left: number;
  outcome?: DuelOutcome | undefined;
  /** Why the game ended early: a player left, or his time was over. */
  why?: "left" | "late" | undefined;
  /** The other player is not connected. */
  isAlone: boolean;
}

/** A message from a page. A move contains the number of moves before it, so that one that is sent twice counts once. */
export type DuelBoardMessage = { uid: number; token: string } | { at: number; wish: unknown } | { alive: true };
