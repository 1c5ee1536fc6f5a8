import type { PlatformException, registerNative, replaceMethods } from "../device/channel";

export interface Native {
  /** Answers a whole channel, in place of whoever did. */
  registerNative: typeof registerNative;
  /** Answers single methods of a channel. The others stay as they are. */
  replaceMethods: typeof replaceMethods;
  /** What a method throws where the phone refuses: its code is put into words, or leads to another way. */
  PlatformException: typeof PlatformException;
}

// A phone app names a file of its own with these two in QUORIN_PHONE: a browser has nothing to add.

/** Before the app reads what the phone says of itself. */
export function beforeStart(_: Native) {}

/** Once the browser's own sides all stand. */
export function afterBrowser(_: Native) {}
