import { enumOf, optionalField, type RequestFieldsOf, type RequestSchema, text } from "./requestSchema";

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
    "upload/image": {
      hook: optionalField(enumOf("editIcon", "editPhoto", "editEmote", "fleet")),
      id: optionalField(enumOf("0")),
    },
    "upload/videoToken": { hook: optionalField(text(50)), uuid: text(100) },
  }) satisfies RequestSchema;

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "upload/image": UploadedImage;
    "upload/videoToken": VideoTicket;
  }
}
