import type { Native } from "../../src/app/ownPhone";

/** As an app has it whose own store gave it to its user, on a phone that the operator cannot vouch for. */
export function beforeStart({ replaceMethods }: Native) {
  replaceMethods("default_method_channel", { getWalleChannel: () => "own-store" });
}

export function afterBrowser({ registerNative }: Native) {
  const getLoginToken = () => JSON.stringify({ resultCode: "-72932" });
  registerNative("com.zolt.phone.auth", { methods: { init: () => true, getLoginToken } });
}
