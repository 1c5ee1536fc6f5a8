import { type Asks, maybe, one, type QuestionsOf, text } from "./questions";

export interface UploadedImage {
  /** A path in the object storage. */
  name: string;
  width: number;
  height: number;
}

/**
 * Where to post a video, and the fields to send along. The storage keeps it under `key` with ".mov" behind it.
 * One that cannot look into films asks for their `cover`, a data address.
 */
export interface VideoTicket {
  host: string;
  params: { key: string; ticket: string; cover?: string };
}

export const questions = () =>
  ({
    /** `hook`: what becomes of the picture at once; without one its uploader names it later. `id`: "0" adds a photo. */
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
