import { type Asks, flag, id, number, one, type QuestionsOf, text } from "./questions";
import type { Flag } from "./room";

export const jubenSearches = ["oneSearch", "twoSearch", "threeSearch"] as const;

/** A script's play steps, in the order in which all scripts have them. */
export const jubenSteps = ["readStory", "selfIntroduction", "publicStory", ...jubenSearches, "meeting", "vote"] as const;
export type JubenStep = (typeof jubenSteps)[number];

export const jubenStates = ["wait", "getRole", "start", "ready", ...jubenSteps, "voteResult", "end"] as const;
export type JubenState = (typeof jubenStates)[number];

/** The turn that players search in, from one, or 0 while nobody searches. */
export const searchTurn = (state: JubenState | undefined) =>
  (jubenSearches as readonly (JubenState | undefined)[]).indexOf(state) + 1;

/** A role, with whoever plays it. */
export interface JubenRole {
  /** 0 while it is free. */
  uid: number;
  /** His seat, or -1. He keeps it while he is away. */
  position: number;
  rolePosition: number;
  roleId: number;
  roleName: string;
  roleIcon: string;
  ready: Flag;
  /** What he has finished. */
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

/** Stands beside the room's configuration. Pictures are paths at the API's address. */
export interface JubenConfig {
  /** The step that was finished last: clients show the one after it. */
  state: JubenState;
  jid: number;
  name: string;
  cover: string;
  list: JubenRole[];
  /** What simulated players have said in the running step. */
  said: { roleId: number; text: string }[];
  steps: { [Step in JubenStep]?: 1 }[];
}

interface Picture {
  name: string;
  cover: string;
  /** What can be read on it. */
  text: string;
}

/** What players do. Each can be asked for with a word (`once`), and is then done once however often it comes. */
export type JubenAct = `juben/${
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
  /** The asker's own role, 0 for who has none. */
  const role = { ...game, roleId: number };
  /** Of the searches, from one. */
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
    /** "-1" shows it to all, "-2" puts it aside. */
    "juben/operationClue": { ...game, clueId: number, op: one("-1", "-2") },
    "juben/info": script,
    "juben/roleStory": { ...script, roleId: number },
    "juben/publicStory": script,
    /** `turns`: 0 for the running one. */
    "juben/scene": { ...turn, roleId: number },
    "juben/clue": { ...turn, roleId: number, sid: number },
    /** Of one place, or -1 for all that are public, -2 for those that were put aside. */
    "juben/myClues": { ...role, sid: number },
    "juben/roleMeeting": { ...script, roleId: number },
    "juben/voteInfo": role,
    "juben/voteResult": game,
    "juben/truth": script,
    "juben/noticeInfo": { rid: id },
  } satisfies Asks;
};

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./room" {
  interface Shown {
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
      /** `answer` stays 0: nobody may know it yet. */
      question: { qid: number; answer: 0; isMain: Flag; question: string };
      options: { id: number; option: string }[];
    }[];
    "juben/voteResult": {
      isWin: Flag;
      /** 0 looks for the culprit, 1 is the one who wants to get away. */
      identity: Flag;
      score: number;
      voteRes: {
        qid: number;
        question: string;
        /** The ids of the right options, with commas. */
        answer: string;
        /** `voteRoles`: who chose it, by their roles. */
        options: { id: number; option: string; voteRoles: number[] }[];
      }[];
    };
    /** `score`: what this user gave the script, from 2 to 10, or 0. */
    "juben/truth": { score: number; truth: string };
    /** Who has played this script before, and who has left games. */
    "juben/noticeInfo": { history: { name: string; icon: string }[]; out: { name: string; icon: string; count: number }[] };
  }
}
