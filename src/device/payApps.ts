import { PlatformException, registerNative } from "./channel";
import { visitApp } from "./visitApp";

interface Options {
  /** The page that plays the payment app where it was called with `asked`; undefined where none is played. */
  player?(asked: URLSearchParams): string;
  onAway(away: boolean): void;
}

const paymentSchemes = ["alipay:", "alipays:", "weixin:"];

/** Payment pages, and the phone's way to open an address outside the app. */
export function registerPayApps({ player, onAway }: Options) {
  let page: Window | null = null;
  let start: { url: string; html: string } | undefined;
  /** A window beside ours never hides us: only the focus tells that its user is back. */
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
       * Providers refuse to be framed, and in our own window their page would take our place. True: it goes to the payment app by
       * itself. It keeps its opener, without which we could not close it. A page that is here already is handed to the one at
       * `url`, which asks for it (`public/web`).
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
      /** A browser does not tell which apps there are. */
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
