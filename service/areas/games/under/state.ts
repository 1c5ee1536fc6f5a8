import type { UnderPhase, UnderSide } from "../../../../wire/under";
import type { PhasedGameState } from "../../room/PhasedGame";
import type { UnderVoteOutcome, UnderVotes } from "./countUnderVotes";

/** What somebody has said in the running game. */
export interface UndercoverStatement {
  round: number;
  /** By their seats: who, and whom he doubts with it, or -1 for a word about his own word. */
  by: number;
  about: number;
  text: string;
}

/** What the game remembers. */
export interface UnderGameState extends PhasedGameState {
  phase: UnderPhase;
  /** The game's number. */
  aid: number;
  /** Rounds before this one. */
  count: number;
  /** With turns and times. Otherwise its admin opens and closes votes by hand. */
  strict: boolean;
  admin: number;
  words: { populace: string; under: string };
  /** The seats of those whose word differs. */
  unders: number[];
  /** The seats of those who were voted out. */
  out: number[];
  /** Who describes now, or -1, and who comes after him. */
  current: number;
  next: number[];
  /** Equals, who speak again and are voted on. */
  equals: number[];
  votes: UnderVotes;
  heard: UndercoverStatement[];
  /** How the vote ended, and the game. */
  outcome: UnderVoteOutcome;
  winner: UnderSide | undefined;
}

/** Before the first game. */
export const freshUnder = (): UnderGameState => ({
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
