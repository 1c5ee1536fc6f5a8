import { pageConfig } from "../deployment";

declare global {
  interface ImportMetaEnv {
    /** Set in builds for phone apps, which have their own native side. */
    readonly IN_PHONE_APP?: string;
    /** The deployment's `voiceEngine`. A constant, so that other builds contain nothing of the voice provider's SDK. */
    readonly VOICE_ENGINE?: "own" | "agora";
  }
}

const asked = new URLSearchParams(globalThis.location?.search);
/** Whether this is a phone app. A link cannot decide it, as anyone can write one; a test's page uses a setting. */
const isInPhoneApp = !!(import.meta.env.IN_PHONE_APP || pageConfig.settings?.["phone.app"]);

/**
 * The platform for all branches and requests. "ios" is only an app from Apple's store, which opens `?platform=ios` and sells
 * coins there. Browsers pay on the web, so they are "android", even on an iPhone.
 */
export const platform: "android" | "ios" = isInPhoneApp && asked.get("platform") === "ios" ? "ios" : "android";

/** The device to use: each `?device=` has its own storage, so that one browser can play several users. */
export const deviceSlot = (asked.get("device") ?? "1").replace(/\W/g, "");

/** Suffix of names in storage that all devices of a browser share. Empty for the first device. */
export const slotSuffix = deviceSlot === "1" ? "" : `.${deviceSlot}`;
