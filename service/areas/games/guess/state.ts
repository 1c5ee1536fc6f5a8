import type { GuessPhase } from "../../../../wire/guess";
import type { PhasedGameState } from "../../room/PhasedGame";

/** What the game remembers. */
export interface GuessGameState extends PhasedGameState {
  phase: GuessPhase;
  /** The game's number. */
  aid: number;
  /** The running turn, from one. */
  count: number;
  /** The seat of who draws, and of who will. */
  current: number;
  next: number[];
  /** The words to choose from, the chosen one, and all that were drawn. */
  offers: number[];
  word: number;
  drawn: number[];
  /** Everybody knows of what kind the word is. */
  isHinted: boolean;
  /** The drawing, as it travels. */
  image: string;
  /** Last guesses by seat, and who was right, in this order. */
  guesses: string[];
  right: number[];
  /** Who likes the drawing. */
  fans: number[];
  scores: number[];
  likes: number[];
}

/** Before the first game. */
export const freshGuess = (): GuessGameState => ({
  phase: "wait",
  until: 0,
  players: [],
  aid: 0,
  count: 1,
  current: 0,
  next: [],
  offers: [],
  word: 0,
  drawn: [],
  isHinted: false,
  image: "",
  guesses: [],
  right: [],
  fans: [],
  scores: [],
  likes: [],
});
