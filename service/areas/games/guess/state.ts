import type { GuessPhase } from "../../../../wire/guess";
import type { PhasedGameState } from "../../room/PhasedGame";

/** The stored state of the drawing game. */
export interface GuessGameState extends PhasedGameState {
  phase: GuessPhase;
  /** The game's number. */
  aid: number;
  /** The number of the running turn, from 1 on. */
  count: number;
  /** The drawer's seat, and the seats of those who draw next. */
  current: number;
  next: number[];
  /** Ids of the words to choose from, of the chosen one, and of all that were drawn. */
  offers: number[];
  word: number;
  drawn: number[];
  /** Whether all players have been told the category of the word. */
  isHinted: boolean;
  /** The drawing, encoded as it is sent. */
  image: string;
  /** Last guesses by seat, and the seats of those who were right, in their order. */
  guesses: string[];
  right: number[];
  /** Uids of users who like the drawing, one for each like. */
  fans: number[];
  scores: number[];
  likes: number[];
}

/** The state before the first game. */
export const initialGuessState = (): GuessGameState => ({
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
