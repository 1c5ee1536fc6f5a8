import { number, optionalField, type RequestFieldsOf, type RequestSchema, type Serial, serial } from "./requestSchema";

/** A video in a feed. Numbers are sent as texts. */
export interface Video extends Record<"uid" | "path" | "cover" | "width" | "height" | "name" | "icon", string> {
  vid: Serial;
  /** When the video was uploaded, in seconds. */
  dateline: string;
  view_num: string;
}

export const questions = () =>
  ({
    "video/index": { page: optionalField(number) },
    "video/delete": { vid: serial },
    "video/view": { vid: serial },
  }) satisfies RequestSchema;

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "video/index": Video[];
    /** A page of the feed. Its number is part of the path. */
    [feed: `video/index&page=${number}`]: Video[];
    "video/delete": Nothing;
    /** Counts a view. */
    "video/view": Nothing;
  }
}
