import { pageConfig } from "../deployment";

declare global {
  interface ImportMetaEnv {
    /** Set in builds for phone apps, which have their own native side. */
    readonly IN_PHONE_APP?: string;
  }
}

const asked = new URLSearchParams(globalThis.location?.search);
/** Whether this is a phone app. Links cannot decide it, as a browser has no store. Tests play one by a setting. */
const isInPhoneApp = !!(import.meta.env.IN_PHONE_APP || pageConfig.settings?.["phone.app"]);

/**
 * The platform for all branches and requests. "ios": an app from Apple's store, which opens the client with `?platform=ios` and
 * sells coins only through that store. Browsers pay on the web, also on an iPhone, so they count as "android".
 */
export const platform: "android" | "ios" = isInPhoneApp && asked.get("platform") === "ios" ? "ios" : "android";

/** The device to use: each `?device=` has its own storage, so that one browser can play several users. */
export const deviceSlot = (asked.get("device") ?? "1").replace(/\W/g, "");
