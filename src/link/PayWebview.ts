import { toObject, toText } from "../base/read";
import { EventChannel, MethodChannel } from "../device/channel";

const channel = new MethodChannel("pay.webview");
const events = new EventChannel("pay.webview");

/** The page that leads to a payment app. There is one at a time. */
export const PayWebview = {
  /**
   * Out of sight in a phone app, which tells where the page goes. True: a browser's window, which goes to the payment app by itself.
   * `html`: the page itself, where it is here already. It belongs to the address.
   */
  launch: async (url: string, html?: string) =>
    (await channel.invokeMethod("launch", {
      url,
      withJavascript: true,
      clearCache: false,
      hidden: true,
      clearCookies: false,
      enableAppScheme: true,
      userAgent: undefined,
      withZoom: false,
      withLocalStorage: false,
      withLocalUrl: false,
      scrollBar: false,
      rect: { left: 0, top: 0, width: 0, height: 0 },
      ...(html !== undefined && { html }),
    })) === true,
  close: () => channel.invokeMethod("close"),
  /** Where the page wants to go, other apps included. */
  onUrlChanged: (listener: (url: string) => void, life: AbortSignal) =>
    events.listen((event) => {
      const { method, url } = toObject(event);
      if (method === "onUrlChanged") listener(toText(url));
    }, life),
  /** Why the page cannot be had. */
  onError: (listener: (message: string) => void, life: AbortSignal) =>
    events.listen((event) => {
      const { method, code, message } = toObject(event);
      if (method === "onError" && toText(code) !== "-999") listener(toText(message)); // that one: it has only gone on
    }, life),
};
