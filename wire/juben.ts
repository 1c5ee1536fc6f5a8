import type { Flag } from "./room";

/** A script's play steps, in the order in which all scripts have them. */
export type JubenStep =
  "readStory" | "selfIntroduction" | "publicStory" | "oneSearch" | "twoSearch" | "threeSearch" | "meeting" | "vote";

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
  state: "wait" | "ready" | JubenStep;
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
