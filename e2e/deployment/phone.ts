import type { Native } from "../../src/app/ownPhone";

/** The native side of an app from another store, on a phone whose number the mobile carrier cannot confirm. */
export function beforeStart({ replaceMethods }: Native) {
  replaceMethods("default_method_channel", { getWalleChannel: () => "own-store" });
}

export function afterBrowser({ registerNative }: Native) {
  const getLoginToken = () => JSON.stringify({ resultCode: "-72932" });
  registerNative("com.zolt.phone.auth", { methods: { init: () => true, getLoginToken } });
}
