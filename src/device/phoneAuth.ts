import { PlatformException, registerNative } from "./channel";
import { openDialog } from "./systemDialog";

/** One-key login with this phone's number: the operator's own page asks, and answers for the user. */
function askForToken(address: string): Promise<string> {
  return new Promise((answer, fail) => {
    const page = document.createElement("iframe");
    page.src = address;
    const life = new AbortController();
    const dialog = openDialog(page, () => {
      life.abort();
      fail(new PlatformException("phone_auth", "The operator did not answer"));
    });
    const hear = ({ data, source }: MessageEvent) => {
      if (source !== page.contentWindow) return;
      dialog.close();
      if (data.error) fail(new PlatformException("phone_auth", data.error));
      else if (data.resultCode) answer(JSON.stringify(data));
    };
    addEventListener("message", hear, { signal: life.signal });
    dialog.oncancel = () => answer(JSON.stringify({ resultCode: "-72931" }));
  });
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
