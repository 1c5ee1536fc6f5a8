import { id, number, type RequestFieldsOf, type RequestSchema, type Serial, serial } from "./requestSchema";
import type { Flag } from "./room";

export const guessPhases = ["wait", "ready", "choose", "drawing", "result", "end"] as const;
export type GuessPhase = (typeof guessPhases)[number];

/** The game's messages in the room's chat: a drawing, praise for one, a right guess. */
export const guessMessageTypes = ["image", "thumbsUp", "right"] as const;

export const guessRoles = ["drawer", "guesser", "audience"] as const;
type GuessRole = (typeof guessRoles)[number];

/** The room operations that announce the game's steps. */
export const guessOperations = [
  "game.guess.wait",
  "game.guess.ready",
  "game.guess.choose",
  "game.guess.draw",
  "game.guess.result",
  "game.guess.end",
] as const;
export type GuessOperation = (typeof guessOperations)[number];

/** The fields that the drawing game adds to a room's configuration. */
export interface GuessConfig {
  /** The format of drawings, see `TraceCodec`. */
  gu_version: number;
  gu_state: GuessPhase;
  /** The current turn, from 1 on. */
  gu_count: number;
  /** The drawer's seat. */
  gu_current: number;
  /** The drawing so far, for visitors who enter during the turn. The others get each stroke as it is drawn. */
  gu_image?: string;
  /** The public hint about the word. */
  gu_prompt: string;
}

/** The fields that the drawing game adds to a seat. */
export interface GuessSeat {
  /** The game's id, or "" if nobody plays on this seat. */
  gu_aid: Serial;
  /** The player to whom the seat belongs, also while he is away. */
  gu_origin: number;
  gu_role: GuessRole;
  gu_score: number;
  gu_guess_right: Flag;
  /** The last guess, or the points for a right one. */
  gu_guess_text: string;
}

interface GuessWord {
  id: number;
  word: string;
}

/** A player's result, as the ranking shows it. */
export interface GuessRank {
  origin: number;
  icon: string;
  name: string;
  score: number;
  thumbs_up: number;
}

/** The players' actions. Each may carry a `once` id, so that it is done only once however often it is sent. */
export type GuessActionPath = `roomguess/${"start" | "end" | "thumbsUp" | "choose"}`;

export const questions = () => {
  const game = { rid: id };
  const running = { ...game, aid: serial };
  return {
    "roomguess/start": game,
    "roomguess/end": running,
    "roomguess/thumbsUp": game,
    "roomguess/choose": { ...running, wid: number },
    "roomguess/gettext": running,
  } satisfies RequestSchema;
};

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./once" {
  interface GameActionPaths extends Record<GuessActionPath, true> {}
}

declare module "./room" {
  interface GameOperations extends Record<GuessOperation, true> {}
}

declare module "./replies" {
  interface Replies {
    "roomguess/start": Nothing;
    "roomguess/end": Nothing;
    "roomguess/thumbsUp": Nothing;
    "roomguess/choose": Nothing;
    /** The words to choose from, or once one is chosen, that word. */
    "roomguess/gettext": GuessWord[] | { word: string };
  }
}
