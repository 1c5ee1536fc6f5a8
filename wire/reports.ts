import { enumOf, flag, type RequestFieldsOf, type RequestSchema, text } from "./requestSchema";

/** The service's address, stored on another host, which can be read when the service is down. */
export interface DomainRecord {
  success: boolean;
  __domain: string;
  /** Above 0: the API and the log have ports of their own. */
  __port: number;
  /** A signature: proves that the service wrote this record. */
  __key: string;
}

export const questions = () => {
  const short = text(200);
  const installation = {
    version: short,
    jversion: short,
    platform: enumOf("ios", "android"),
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
    /** `size`: of the screen, in pixels. `pr`: the pixel ratio. */
    "cloud/uversion": { ...installation, simulator: flag, root: flag, size: short, pr: short },
  } satisfies RequestSchema;
};

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    /** "1": no more reports are needed. */
    "cloud/statistics": string;
    "cloud/uversion": Nothing;
  }
}
