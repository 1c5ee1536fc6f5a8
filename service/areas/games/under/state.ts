import type { UnderPhase, UnderSide } from "../../../../wire/under";
import type { PhasedGameState } from "../../room/PhasedGame";
import type { UnderVoteOutcome, UnderVotes } from "./countUnderVotes";

/** A statement of a player in the running game. */
export interface UndercoverStatement {
  round: number;
  /** The speaker's seat. `about` is the seat that he doubts, or -1 for a clue to his own word. */
  by: number;
  about: number;
  text: string;
}

/** The stored state of the undercover game. */
export interface UnderGameState extends PhasedGameState {
  phase: UnderPhase;
  /** The game's number. */
  aid: number;
  /** The number of finished rounds. */
  count: number;
  /** Whether players speak in turns with time limits. Otherwise the game's admin opens and closes votes. */
  strict: boolean;
  admin: number;
  words: { populace: string; under: string };
  /** The seats of the undercover players, whose word differs. */
  unders: number[];
  /** The seats of those who were voted out. */
  out: number[];
  /** The seat whose player describes his word now, or -1, and those that follow. */
  current: number;
  next: number[];
  /** Seats with equally many votes. Their players speak again and are voted on. */
  equals: number[];
  votes: UnderVotes;
  heard: UndercoverStatement[];
  /** The outcome of the last vote, and the winner of the game. */
  outcome: UnderVoteOutcome;
  winner: UnderSide | undefined;
}

/** The state before the first game. */
export const initialUnderState = (): UnderGameState => ({
  phase: "wait",
  until: 0,
  players: [],
  aid: 0,
  count: 0,
  strict: true,
  admin: 0,
  words: { populace: "", under: "" },
  unders: [],
  out: [],
  current: -1,
  next: [],
  equals: [],
  votes: [],
  heard: [],
  outcome: { type: "none", seats: [] },
  winner: undefined,
});
