import { type Asks, maybe, one, type QuestionsOf, text } from "./questions";

export interface UploadedImage {
  /** A path in the object storage. */
  name: string;
  width: number;
  height: number;
}

/**
 * The address for uploading a video, and the fields to send with it. The storage keeps it under
 * `key` plus ".mov". A storage that cannot read videos also requests their `cover`, as a data URL.
 */
export interface VideoTicket {
  host: string;
  params: { key: string; ticket: string; cover?: string };
}

export const questions = () =>
  ({
    /** `hook`: how the picture is used at once; without one, a later request names it. `id`: "0" adds a photo. */
    "upload/image": { hook: maybe(one("editIcon", "editPhoto", "editEmote", "fleet")), id: maybe(one("0")) },
    "upload/videoToken": { hook: maybe(text(50)), uuid: text(100) },
  }) satisfies Asks;

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "upload/image": UploadedImage;
    "upload/videoToken": VideoTicket;
  }
}
