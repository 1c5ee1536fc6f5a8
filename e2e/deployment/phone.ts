import type { Native } from "../../src/app/ownPhone";

/** The native side of a phone app with its own store channel. The mobile carrier cannot confirm the phone's number. */
export function beforeStart({ replaceMethods }: Native) {
  replaceMethods("default_method_channel", { getWalleChannel: () => "own-store" });
}

export function afterBrowser({ registerNative }: Native) {
  const getLoginToken = () => JSON.stringify({ resultCode: "-72932" });
  registerNative("com.zolt.phone.auth", { methods: { init: () => true, getLoginToken } });
}
