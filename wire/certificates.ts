import { flag, number, optionalField, type RequestFieldsOf, type RequestSchema, text } from "./requestSchema";

/** The longest description of a companion's service, in characters. */
export const maxDescriptionLength = 50;

/** A qualification that users can apply for. With `pid` 0 it is only a heading, which has just a name. */
export interface CertificateCategory {
  cid: number;
  /** The `cid` of the heading above this qualification. */
  pid: number;
  name: string;
  icon?: string;
  description?: string;
  /** The conditions, as text. */
  cond?: string;
  levels?: { id: string; title: string }[];
  /** Above 0: the applicant must choose one of `levels`. */
  level?: number;
  /** Above 0: the id in the game (`game_id_need`) or a voice recording (`audio_need`) is required. */
  game_id_need?: number;
  audio_need?: number;
  audio_description?: string;
  cover_description?: string;
  /** Both above 0: a video is required, too. */
  video_need?: number;
  video_id?: number;
  /** An example of an acceptable cover. */
  example?: string;
}

/**
 * A user's application. `state`: 2 once he has the qualification.
 * `verifyState`: 0 in review, 1 refused, 2 passed, 3 needs no review.
 */
export interface CertificateRequest {
  cid: number;
  state: number;
  verifyState: number;
}

export const questions = () =>
  ({
    "category/index": { version: optionalField(number) },
    /** `video`: a video is required. */
    "category/getUploadedVideoNum": { cid: number, video: flag },
    "account/certInfo": { cid: number },
    /** `audio`: an earlier recording, which a new one in `audioBase64` replaces. `duration`: in seconds. */
    "account/cert": {
      version: optionalField(number),
      cid: number,
      cover: text(200),
      audio: text(200),
      duration: number,
      audioBase64: text(Number.POSITIVE_INFINITY), // never cut, as half a recording would be accepted
      description: text(1000),
      sign: text(200),
      level: number,
      game_id: text(200),
    },
  }) satisfies RequestSchema;

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "category/index": CertificateCategory[];
    "category/getUploadedVideoNum": Nothing;
    /** The latest application. `audio`: "path:seconds", with two more unused fields. */
    "account/certInfo": { audio: string; cover: string; game_id: string; description: string; sign: string; level: number } | [];
    "account/cert": Nothing;
  }
  interface ReplyExtras {
    "category/index": {
      requested: CertificateRequest[];
      /** The `cid` of each qualification for which the applicant's portrait serves as the cover. */
      noCover: number[];
      /** The bound phone number, or "0". */
      mobile: string;
      role: number;
      /** The portrait is a clear picture of the user himself. */
      iconOk: boolean;
    };
    "category/getUploadedVideoNum": {
      /** The applicant. `sex`: 1 is male. `year`: the age. */
      user: { icon: string; name: string; sex: number; year: number };
      /** An example of an acceptable portrait, with its explanation. */
      demo: { icon: string; description: string };
    };
  }
}
