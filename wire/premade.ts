import { type Asks, flag, id, maybe, number, one, type Questions, type QuestionsOf, type Reader, text } from "./questions";

/** `match/option`: what one can wish for when players of a game are looked for. */
export interface MatchOption {
  top_category: { id: string; top_category_name: string };
  sub_category: { id: string; sub_category_name: string }[];
  third_category: { id: string; third_category_name: string }[];
  /** So many players may a room call for. */
  need: number[];
}

/** Why nobody looks for players: first a wish is needed, or somebody looks already. */
export const matchErrors = ["game.require", "matching"] as const;
/** What a call for players needs first. "mode": here people queue for seats. */
export const callNeeds = ["mode"] as const;

/** Who looks for players asks anew each time that this has passed, in milliseconds. Whoever no longer does has stopped. */
export const searchBeat = 5000;
/** How long a search for players lasts at most, in milliseconds. */
export const longestSearch = 180_000;

export const questions = () => {
  /** Empty for none. */
  const room: Reader<number | ""> = (sent) => (sent === "" ? "" : id(sent));
  /** Ids of `MatchOption`, with commas. */
  const wish = { sub_category: maybe(text(200)), third_category: maybe(text(200)) };
  const category = text(20);
  return {
    "match/option": { rid: room },
    /** `is_modify`: the asker wants to say anew whom he looks for. */
    "match/match": { uid: maybe(number), top_category: category, ...wish, is_modify: flag, id: maybe(number) },
    /** Ends a person's search, or with a room its call for players. */
    "match/stop": { uid: maybe(number), rid: room, top_category: maybe(category) },
    /**
     * A room has a form of its own: `version` and `mode`, where "auto" makes seats free for all. The other one says whom it calls.
     * Without `need` all free seats are meant.
     */
    "match/call": {
      version: maybe(number),
      rid: id,
      mode: maybe(one("", "auto")),
      uid: maybe(number),
      top_category: maybe(category),
      ...wish,
      need: maybe(number),
    },
    /** What a seated player does: he can be heard, has turned his phone, has left the app, came back to it. */
    "match/report": { rid: id, mic_state: flag, play_state: flag, screen_state: flag, active: flag },
  } satisfies Asks;
};

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

/** Whom a room calls. */
export type PlayerCall = Pick<Questions["match/call"], "top_category" | "sub_category" | "third_category" | "need">;

declare module "./pushes" {
  interface Pushes {
    "match.user.count": { count: number };
    "match.succ": { rid: string };
    "match.fail": object;
  }
}

declare module "./replies" {
  interface Replies {
    "match/option": MatchOption[];
    /** After so many seconds the client offers what others play. */
    "match/match": { wait: number };
    "match/stop": Nothing;
    "match/call": Nothing;
    "match/report": Nothing;
    /** A room where a game can be joined at once. */
    "room/idlegameroom": { rid: string };
  }
  interface Beside {
    /** "matching" has `data` as well. */
    "match/match": { error?: (typeof matchErrors)[number] };
    "match/call": { error?: (typeof callNeeds)[number] };
  }
}
