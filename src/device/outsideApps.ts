import { registerNative } from "./channel";
import { createListeners } from "./createListeners";
import { visitApp } from "./visitApp";

/**
 * `address`: the URL of the page that simulates the app. `onAway`: called with true when the page covers our app, and with
 * false when it closes.
 */
interface Options {
  address(app: "wechat" | "qq", state?: string): string;
  /** The URL of the page that simulates the same app when it receives a card. */
  sharing(to: string, card: Record<string, string>): string;
  onAway(away: boolean): void;
}

/** Registers WeChat and QQ on this phone. Their responses arrive before our app has the screen again. */
export function registerOutsideApps({ address, sharing, onAway }: Options) {
  const visit = (url: string, listener: (answer: object) => void) => visitApp(url, { onAway, handleMessage: listener });
  let isSending = false;
  /** Sends a card. Ignores a second tap while the first one opens the app. */
  const send = async (to: string, card: Record<string, string>) => {
    if (isSending) return console.debug("Ignored a tap: the other app is still opening");
    isSending = true;
    await visitApp(sharing(to, card), { onAway });
    isSending = false;
  };
  const sendQQ =
    (to: string) =>
    ({ targetUrl: url = "", title = "", summary: description = "", imageUrl: icon = "" }: Record<string, string>) =>
      void send(to, { url, title, description, icon });

  const { tell, listen } = createListeners();
  registerNative("wechat", {
    methods: {
      registerApp: () => true,
      isInstalled: () => true,
      sendAuth({ state }: { scope: string; state: string }) {
        void visit(address("wechat", state), tell);
        return true;
      },
      shareWebPage: ({
        webpageUrl: url = "",
        title = "",
        description = "",
        thumbnail: icon = "",
        scene,
      }: Record<string, string>) => void send(scene === "timeline" ? "moments" : "wechat", { url, title, description, icon }),
    },
    listen,
  });
  registerNative("qq", {
    methods: {
      isInstalled: () => true,
      login: () => new Promise((answer) => visit(address("qq"), answer).then(() => answer(undefined))),
      shareToQQ: sendQQ("qq"),
      shareToQzone: sendQQ("qzone"),
    },
  });
}
