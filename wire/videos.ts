import { type Asks, id, maybe, number, type QuestionsOf } from "./questions";

/** All its words are texts. */
export interface Video extends Record<"vid" | "uid" | "path" | "cover" | "width" | "height" | "name" | "icon", string> {
  /** In seconds. */
  dateline: string;
  view_num: string;
}

export const questions = () =>
  ({
    "video/index": { page: maybe(number) },
    "video/delete": { vid: id },
    "video/view": { vid: id },
  }) satisfies Asks;

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "video/index": Video[];
    /** The page stands in the path. */
    [feed: `video/index&page=${number}`]: Video[];
    "video/delete": Nothing;
    /** Counts one more look at it. */
    "video/view": Nothing;
  }
}
