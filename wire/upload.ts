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

declare module "./replies" {
  interface Replies {
    "upload/image": UploadedImage;
    "upload/videoToken": VideoTicket;
  }
}
