import {
  enumOf,
  type FieldParser,
  flag,
  id,
  number,
  optionalField,
  type RequestFields,
  type RequestFieldsOf,
  type RequestSchema,
  text,
} from "./requestSchema";

/** `match/option`: the criteria for finding players of a game. */
export interface MatchOption {
  top_category: { id: string; top_category_name: string };
  sub_category: { id: string; sub_category_name: string }[];
  third_category: { id: string; third_category_name: string }[];
  /** The numbers of players that a room can call for. */
  need: number[];
}

/** Why a search does not start: criteria must be chosen first, or the user is already searching. */
export const matchErrors = ["game.require", "matching"] as const;
/** Why a call for players is refused. "mode": the room must first turn off its queue for seats. */
export const recruitErrors = ["mode"] as const;

/** How often a searching client repeats its request, in milliseconds. Without it the search ends. */
export const searchIntervalMs = 5000;
/** How long a search for players lasts at most, in milliseconds. */
export const maxSearchMs = 180_000;

export const questions = () => {
  /** A room's id, or "" for none. */
  const room: FieldParser<number | ""> = (sent) => (sent === "" ? "" : id(sent));
  /** Ids from `MatchOption`, separated by commas. */
  const wish = { sub_category: optionalField(text(200)), third_category: optionalField(text(200)) };
  const category = text(20);
  return {
    "match/option": { rid: room },
    /** `is_modify`: the user wants to choose other criteria. */
    "match/match": { uid: optionalField(number), top_category: category, ...wish, is_modify: flag, id: optionalField(number) },
    /** Ends the user's search, or with `rid` that room's call for players. */
    "match/stop": { uid: optionalField(number), rid: room, top_category: optionalField(category) },
    /**
     * Has two forms: `version` with `mode` "auto" turns off the queue for seats, the other
     * fields call players into the room. Without `need` it calls for all free seats.
     */
    "match/call": {
      version: optionalField(number),
      rid: id,
      mode: optionalField(enumOf("", "auto")),
      uid: optionalField(number),
      top_category: optionalField(category),
      ...wish,
      need: optionalField(number),
    },
    /**
     * The state of a seated player, in this order: the microphone is on, the phone
     * is in landscape, the app is in the background, the app has just come back.
     */
    "match/report": { rid: id, mic_state: flag, play_state: flag, screen_state: flag, active: flag },
  } satisfies RequestSchema;
};

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

/** The players that a room calls for. */
export type RecruitRequest = Pick<RequestFields["match/call"], "top_category" | "sub_category" | "third_category" | "need">;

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
    /** `wait`: after how many seconds the client suggests other games. */
    "match/match": { wait: number };
    "match/stop": Nothing;
    "match/call": Nothing;
    "match/report": Nothing;
    /** A room with a game that can be joined at once. */
    "room/idlegameroom": { rid: string };
  }
  interface ReplyExtras {
    /** Why a search is refused. With "matching" the response also has `data`. */
    "match/match": { error?: (typeof matchErrors)[number] };
    "match/call": { error?: (typeof recruitErrors)[number] };
  }
}
