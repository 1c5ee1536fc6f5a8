import { pageConfig } from "../deployment";

declare global {
  interface ImportMetaEnv {
    /** The build of a phone app, with native sides of its own. */
    readonly IN_PHONE_APP?: string;
  }
}

const asked = new URLSearchParams(globalThis.location?.search);
/** Anybody can write a link, and a browser has no store. A journey's page plays a phone app by a setting. */
const isInPhoneApp = !!(import.meta.env.IN_PHONE_APP || pageConfig.settings?.["phone.app"]);

/**
 * Decides every platform branch, and is what requests say. "ios" is an app out of Apple's store, where coins are bought in that
 * store alone: it opens the client with `?platform=ios`. A browser pays on the web, an iPhone's too, so it is "android" everywhere.
 */
export const platform: "android" | "ios" = isInPhoneApp && asked.get("platform") === "ios" ? "ios" : "android";

/** Two people on one machine: each `?device=` of one browser has a storage of its own. */
export const deviceSlot = (asked.get("device") ?? "1").replace(/\W/g, "");
