import { toObject, toText } from "../base/read";
import { EventChannel, MethodChannel } from "../device/channel";

const channel = new MethodChannel("pay.webview");
const events = new EventChannel("pay.webview");

/** The page that opens a payment app. There is only one at a time. */
export const PayWebview = {
  /**
   * Opens the page, hidden in a phone app. Returns true in a browser, where the page opens the payment app itself. `html`: its
   * content, if already fetched.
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
  /** Reports each URL that the page opens, including those of other apps. */
  onUrlChanged: (listener: (url: string) => void, life: AbortSignal) =>
    events.listen((event) => {
      const { method, url } = toObject(event);
      if (method === "onUrlChanged") listener(toText(url));
    }, life),
  /** Reports why the page cannot be loaded. */
  onError: (listener: (message: string) => void, life: AbortSignal) =>
    events.listen((event) => {
      const { method, code, message } = toObject(event);
      // -999: loading was cancelled, as the page went on to another URL
      if (method === "onError" && toText(code) !== "-999") listener(toText(message));
    }, life),
};
