import { enumOf, flag, id, number, type RequestFieldsOf, type RequestSchema, text } from "./requestSchema";
import type { Flag } from "./room";

export const jubenSearches = ["oneSearch", "twoSearch", "threeSearch"] as const;

/** The steps of a game, in their order. Scripts with fewer searches leave out the last ones. */
export const jubenSteps = ["readStory", "selfIntroduction", "publicStory", ...jubenSearches, "meeting", "vote"] as const;
export type JubenStep = (typeof jubenSteps)[number];

export const jubenPhases = ["wait", "getRole", "start", "ready", ...jubenSteps, "voteResult", "end"] as const;
export type JubenPhase = (typeof jubenPhases)[number];

/** The number of the current search, from 1 on; 0 outside of the searches. */
export const jubenSearchNumber = (state: JubenPhase | undefined) =>
  (jubenSearches as readonly (JubenPhase | undefined)[]).indexOf(state) + 1;

/** A role, with its player. */
export interface JubenRole {
  /** The player, or 0 while the role is free. */
  uid: number;
  /** The player's seat, or -1. It stays his while he is away. */
  position: number;
  rolePosition: number;
  roleId: number;
  roleName: string;
  roleIcon: string;
  ready: Flag;
  /** The steps that the player has finished. */
  read: Flag;
  self: Flag;
  public: Flag;
  oneSearch: Flag;
  twoSearch: Flag;
  threeSearch: Flag;
  meeting: Flag;
  vote: Flag;
  oneSearchClueSurplus: number;
  twoSearchClueSurplus: number;
  threeSearchClueSurplus: number;
}

/** The game's state, which comes beside the room's configuration. Pictures are paths on the API's host. */
export interface JubenConfig {
  /** The last finished step: clients show the next one. */
  state: JubenPhase;
  jid: number;
  name: string;
  cover: string;
  list: JubenRole[];
  /** What simulated players have said in the current step. */
  said: { roleId: number; text: string }[];
  steps: { [Step in JubenStep]?: 1 }[];
}

interface Picture {
  name: string;
  cover: string;
  /** The text on the picture. */
  text: string;
}

/** The players' actions. Each may carry a `once` id, so that it is done only once however often it is sent. */
export type JubenActionPath = `juben/${
  | "getRole"
  | "readyDone"
  | "readDone"
  | "selfIntroDone"
  | "publicDone"
  | "clueSearchDone"
  | "meetingDone"
  | "voteDone"
  | "grade"
  | "exitGame"
  | "operationClue"}`;

export const questions = () => {
  const script = { jid: id };
  const game = { rid: id, ...script };
  /** The requesting player's role, or 0 without one. */
  const role = { ...game, roleId: number };
  /** `turns`: the number of the search, from 1 on. */
  const turn = { ...game, turns: number };
  return {
    "juben/getRole": role,
    "juben/readyDone": { ...game, isCancel: flag },
    "juben/readDone": game,
    "juben/selfIntroDone": game,
    "juben/publicDone": game,
    "juben/clueSearchDone": turn,
    "juben/meetingDone": game,
    /** `ques`: as JSON, `[{"qid":3,"opts":[7,9]}]`. */
    "juben/voteDone": { ...role, ques: text(5000) },
    "juben/grade": { ...script, score: number },
    "juben/exitGame": { ...game, isDissolve: flag },
    /** "-1" shows the clue to all players, "-2" adds it to the player's own collection. */
    "juben/operationClue": { ...game, clueId: number, op: enumOf("-1", "-2") },
    "juben/info": script,
    "juben/roleStory": { ...script, roleId: number },
    "juben/publicStory": script,
    /** `turns` 0: the current search. */
    "juben/scene": { ...turn, roleId: number },
    "juben/clue": { ...turn, roleId: number, sid: number },
    /** `sid`: a place, -1 for all public clues, or -2 for the player's own collection. */
    "juben/myClues": { ...role, sid: number },
    "juben/roleMeeting": { ...script, roleId: number },
    "juben/voteInfo": role,
    "juben/voteResult": game,
    "juben/truth": script,
    "juben/noticeInfo": { rid: id },
  } satisfies RequestSchema;
};

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./once" {
  interface GameActionPaths extends Record<JubenActionPath | "juben/clue", true> {}
}

declare module "./room" {
  interface RoomStateFields {
    ju_config?: JubenConfig;
  }
}

declare module "./replies" {
  interface Replies {
    "juben/getRole": Nothing;
    "juben/readyDone": Nothing;
    "juben/readDone": Nothing;
    "juben/selfIntroDone": Nothing;
    "juben/publicDone": Nothing;
    "juben/clueSearchDone": Nothing;
    "juben/meetingDone": Nothing;
    "juben/voteDone": Nothing;
    "juben/grade": Nothing;
    "juben/exitGame": Nothing;
    "juben/operationClue": Nothing;
    "juben/info": {
      ju: { name: string; intro: string };
      roles: { id: number; role: string; cover: string; intro: string }[];
    };
    "juben/roleStory": { intro: string; content: string };
    "juben/publicStory": string;
    "juben/scene": {
      count: { total: number; surplus: number };
      scene: { sid: number; sname: string; cover: string; clue_count: number }[];
    };
    "juben/clue": { clue: Picture };
    "juben/myClues": { id: number; isPublic: Flag; info: Picture }[];
    "juben/roleMeeting": { meetingContent: string };
    "juben/voteInfo": {
      /** `answer` stays 0, as the solution is still secret. */
      question: { qid: number; answer: 0; isMain: Flag; question: string };
      options: { id: number; option: string }[];
    }[];
    "juben/voteResult": {
      isWin: Flag;
      /** 0: has to find the culprit. 1: is the culprit, who must not be found. */
      identity: Flag;
      score: number;
      voteRes: {
        qid: number;
        question: string;
        /** The ids of the right options, separated by commas. */
        answer: string;
        /** `voteRoles`: the roles whose players chose this option. */
        options: { id: number; option: string; voteRoles: number[] }[];
      }[];
    };
    /** `score`: the user's rating of the script, from 2 to 10, or 0. */
    "juben/truth": { score: number; truth: string };
    /** Players who have played this script before, and players who have left games early. */
    "juben/noticeInfo": { history: { name: string; icon: string }[]; out: { name: string; icon: string; count: number }[] };
  }
}
