import { number, optionalField, type RequestFieldsOf, type RequestSchema } from "./requestSchema";

/** An invitation, as other apps show it. */
export interface ShareParams {
  /** 1: a web page. */
  share: number;
  share_title: string;
  share_url: string;
  share_desc: string;
  share_icon: string;
}

export const questions = () =>
  ({
    /** Shares a user, with `cid` one of his skills, or with `tp` 1 a room. */
    "cloud/shareparams": { uid: number, cid: optionalField(number), tp: optionalField(number) },
  }) satisfies RequestSchema;

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "cloud/shareparams": ShareParams;
  }
}
