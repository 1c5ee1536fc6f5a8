import { PlatformException, registerNative } from "./channel";
import { visitApp } from "./visitApp";

/** Gets a token to log in with this phone's number. The operator's own page asks the user for it. */
async function askForToken(address: string): Promise<string> {
  let answer: { resultCode?: string; error?: string } = {};
  await visitApp(address, {
    onAway() {}, // the page lies over the app, which stays visible
    handleMessage: (said) => void (answer = said as typeof answer),
    onCancel: () => void (answer = { resultCode: "-72931" }),
  });
  if (answer.resultCode) return JSON.stringify(answer);
  throw new PlatformException("phone_auth", answer.error ?? "The operator did not answer");
}

/** `address`: the page that simulates the operator. */
export function registerPhoneAuth(address: () => string) {
  registerNative("com.zolt.phone.auth", {
    methods: {
      init: () => true,
      preLogin: () => "",
      getLoginToken: () => askForToken(address()),
    },
  });
}
