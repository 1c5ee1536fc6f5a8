import { PlatformException, registerNative } from "./channel";
import { visitApp } from "./visitApp";

/** One-key login with this phone's number: the operator's own page asks, and answers for the user. */
async function askForToken(address: string): Promise<string> {
  let answer: { resultCode?: string; error?: string } = {};
  await visitApp(address, {
    onAway() {}, // it lies over the app, which stays
    handleMessage: (said) => void (answer = said as typeof answer),
    onCancel: () => void (answer = { resultCode: "-72931" }),
  });
  if (answer.resultCode) return JSON.stringify(answer);
  throw new PlatformException("phone_auth", answer.error ?? "The operator did not answer");
}

/** `address`: the page that plays the operator. */
export function registerPhoneAuth(address: () => string) {
  registerNative("com.zolt.phone.auth", {
    methods: {
      init: () => true,
      preLogin: () => "",
      getLoginToken: () => askForToken(address()),
    },
  });
}
