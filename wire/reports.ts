import { type Asks, flag, one, type QuestionsOf, text } from "./questions";

/** Where the service is, kept at a place that stands when the service does not. */
export interface DomainRecord {
  success: boolean;
  __domain: string;
  /** Above 0: the API and the log answer on ports of their own. */
  __port: number;
  /** Proves that the service wrote it. */
  __key: string;
}

export const questions = () => {
  const short = text(200);
  const installation = {
    version: short,
    jversion: short,
    platform: one("ios", "android"),
    channel: short,
    pname: short,
    mac: short,
    idfa: short,
    imei: short,
    mt: short,
    syv: short,
  };
  return {
    "cloud/statistics": { ...installation, action: short },
    /** `size` and `pr`: of the screen, in pixels, and how many of them a point has. */
    "cloud/uversion": { ...installation, simulator: flag, root: flag, size: short, pr: short },
  } satisfies Asks;
};

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    /** "1": no further step needs reporting. */
    "cloud/statistics": string;
    "cloud/uversion": Nothing;
  }
}
