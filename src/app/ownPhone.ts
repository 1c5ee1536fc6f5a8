import type { PlatformException, registerNative, replaceMethods } from "../device/channel";

export interface Native {
  /** Sets the handler of a whole native channel. Replaces an earlier one. */
  registerNative: typeof registerNative;
  /** Replaces single methods of a channel. The others stay as they are. */
  replaceMethods: typeof replaceMethods;
  /** Thrown by a method when the phone refuses. Its code selects the text for the user, or a fallback. */
  PlatformException: typeof PlatformException;
}

// Replaced in a phone app by its own file, which QUORIN_PHONE names. A browser needs neither function.

/** Runs before the app reads the phone's metadata. */
export function beforeStart(_: Native) {}

/** Called once the browser's native channels are registered, so that a phone app can replace them. */
export function afterBrowser(_: Native) {}
