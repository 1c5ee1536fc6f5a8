import { type Asks, flag, maybe, number, type QuestionsOf, text } from "./questions";

/** Of what somebody says about his service, in characters. */
export const longestDescription = 50;

/** What somebody can apply for. One with `pid` 0 is only a heading, and has no more than a name. */
export interface CertificateCategory {
  cid: number;
  /** The heading that it stands under. */
  pid: number;
  name: string;
  icon?: string;
  description?: string;
  /** What is asked for. */
  cond?: string;
  levels?: { id: string; title: string }[];
  /** Above 0: one of `levels` is to be chosen. */
  level?: number;
  /** Above 0: it is needed. */
  game_id_need?: number;
  audio_need?: number;
  audio_description?: string;
  cover_description?: string;
  /** Both above 0: it asks for a video too. */
  video_need?: number;
  video_id?: number;
  /** A cover as it should be. */
  example?: string;
}

/** Somebody's application. `state`: 2 once he has the qualification. `verifyState`: 0 in review, 1 turned down, 2 passed, 3 needs no review. */
export interface Requested {
  cid: number;
  state: number;
  verifyState: number;
}

export const questions = () =>
  ({
    "category/index": { version: maybe(number) },
    /** `video`: one is asked for. */
    "category/getUploadedVideoNum": { cid: number, video: flag },
    "account/certInfo": { cid: number },
    /** `audio`: an earlier recording, which a new one in `audioBase64` replaces. `duration`: in seconds. */
    "account/cert": {
      version: maybe(number),
      cid: number,
      cover: text(200),
      audio: text(200),
      duration: number,
      audioBase64: text(Number.POSITIVE_INFINITY), // half a recording would pass for a whole one
      description: text(1000),
      sign: text(200),
      level: number,
      game_id: text(200),
    },
  }) satisfies Asks;

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "category/index": CertificateCategory[];
    "category/getUploadedVideoNum": Nothing;
    /** An application as it was sent. `audio`: "path:seconds", with two more fields that nobody reads. */
    "account/certInfo": { audio: string; cover: string; game_id: string; description: string; sign: string; level: number } | [];
    "account/cert": Nothing;
  }
  interface Beside {
    "category/index": {
      requested: Requested[];
      /** Whose cover is the face of its owner. */
      noCover: number[];
      /** 0 without a bound phone. */
      mobile: string;
      role: number;
      /** His face is a clear picture of his own. */
      iconOk: boolean;
    };
    "category/getUploadedVideoNum": {
      /** The asker. `sex`: 1 is a man. `year`: his age. */
      user: { icon: string; name: string; sex: number; year: number };
      /** A face as it should be. */
      demo: { icon: string; description: string };
    };
  }
}
