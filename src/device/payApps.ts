import { PlatformException, registerNative } from "./channel";
import { visitApp } from "./visitApp";

interface Options {
  /** The URL of the page that simulates a payment app, for the parameters of the app's URL. If missing, the real app opens. */
  player?(asked: URLSearchParams): string;
  onAway(away: boolean): void;
}

const paymentSchemes = ["alipay:", "alipays:", "weixin:"];

/** Registers payment pages, and the phone's way to open a URL outside the app. */
export function registerPayApps({ player, onAway }: Options) {
  let page: Window | null = null;
  let start: { url: string; html: string } | undefined;
  /** Reports that the user is back. Our page may stay visible beside the payment window, so only the focus tells it. */
  const onFocus = () => page && !document.hidden && onAway(false);
  addEventListener("focus", onFocus);
  addEventListener("message", ({ source, origin, data }) => {
    if (data !== "frame" || !page || source !== page || !start) return;
    if (origin === new URL(start.url).origin) page.postMessage(start, origin);
  });
  const close = () => {
    page?.close();
    onFocus();
    page = null;
  };

  registerNative("pay.webview", {
    methods: {
      /**
       * Opens a payment page in a window, as providers refuse frames; with `noopener` we could not close it. `html`: the
       * content that the page at `url` requests.
       */
      launch({ url, html }: { url: string; html?: string }) {
        close();
        start = html === undefined ? undefined : { url, html };
        page = open(url, "_blank");
        if (!page) throw new PlatformException("blocked", "The last tap is too long ago for a new window");
        onAway(true);
        return true;
      },
      close,
    },
  });

  registerNative("url_launcher", {
    methods: {
      /** Whether a URL belongs to a payment app. Browsers do not tell whether the app is installed. */
      canLaunch: ({ url }: { url: string }) => paymentSchemes.includes(new URL(url).protocol),
      launch({ url }: { url: string }) {
        const { protocol, searchParams } = new URL(url);
        if (/^https?:$/.test(protocol)) return void open(url, "_blank", "noopener");
        if (!paymentSchemes.includes(protocol)) throw new Error(`Not opened: ${protocol}`);
        if (player) void visitApp(player(searchParams), { onAway });
        else location.assign(url);
      },
    },
  });
}
