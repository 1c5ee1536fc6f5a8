import { type Asks, id, number, type QuestionsOf, type Serial, serial } from "./questions";
import type { Flag } from "./room";

export const guessPhases = ["wait", "ready", "choose", "drawing", "result", "end"] as const;
export type GuessPhase = (typeof guessPhases)[number];

/** What its lines in the room's chat tell: a drawing, praise for one, a right guess. */
export const guessLines = ["image", "thumbsUp", "right"] as const;

export const guessRoles = ["drawer", "guesser", "audience"] as const;
type GuessRole = (typeof guessRoles)[number];

/** The operations by which a room tells of it. */
export const guessNews = [
  "game.guess.wait",
  "game.guess.ready",
  "game.guess.choose",
  "game.guess.draw",
  "game.guess.result",
  "game.guess.end",
] as const;
export type GuessNews = (typeof guessNews)[number];

/** What the drawing game adds to a room. */
export interface GuessConfig {
  /** How drawings are written, see `TraceCodec`. */
  gu_version: number;
  gu_state: GuessPhase;
  /** The running turn, from one. */
  gu_count: number;
  /** The seat of who draws. */
  gu_current: number;
  /** The drawing, for whoever comes in. All others have each stroke from its own line. */
  gu_image?: string;
  /** What everybody may know of the word. */
  gu_prompt: string;
}

/** And to a seat. */
export interface GuessSeat {
  /** The game's number, 0 for who does not play. */
  gu_aid: Serial;
  /** The player whose seat it is while he is away. */
  gu_origin: number;
  gu_role: GuessRole;
  gu_score: number;
  gu_guess_right: Flag;
  /** His last guess, or what a right one brought him. */
  gu_guess_text: string;
}

interface GuessWord {
  id: number;
  word: string;
}

/** How somebody has played, as the ranking shows it. */
export interface GuessRank {
  origin: number;
  icon: string;
  name: string;
  score: number;
  thumbs_up: number;
}

/** What players do. Each can be asked for with a word (`once`), and is then done once however often it comes. */
export type GuessAct = `roomguess/${"start" | "end" | "thumbsUp" | "choose"}`;

export const questions = () => {
  const game = { rid: id };
  const running = { ...game, aid: serial };
  return {
    "roomguess/start": game,
    "roomguess/end": running,
    "roomguess/thumbsUp": game,
    "roomguess/choose": { ...running, wid: number },
    "roomguess/gettext": running,
  } satisfies Asks;
};

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "roomguess/start": Nothing;
    "roomguess/end": Nothing;
    "roomguess/thumbsUp": Nothing;
    "roomguess/choose": Nothing;
    /** Words to choose from, then the chosen one. */
    "roomguess/gettext": GuessWord[] | { word: string };
  }
}
