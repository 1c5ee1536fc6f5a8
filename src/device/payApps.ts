import { audience } from "./audience";
import { registerNative } from "./channel";
import { visitApp } from "./visitApp";

interface Options {
  /** The page that plays the payment app of a scheme, which was called with `asked`; undefined where none is played. */
  cashier?(app: string, asked: URLSearchParams): string;
  onAway(away: boolean): void;
}

const paymentSchemes = ["alipay:", "alipays:", "weixin:"];

/** Hidden pages that lead to payment apps, and the phone's way to open an address in another app. */
export function registerPayApps({ cashier, onAway }: Options) {
  let page: HTMLIFrameElement | undefined;
  const { tell, listen } = audience();
  const load = (url: string) => {
    page?.remove();
    page = document.createElement("iframe");
    page.hidden = true;
    page.src = url;
    page.setAttribute("sandbox", "allow-scripts allow-same-origin");
    document.body.append(page);
  };
  addEventListener("message", ({ data, source, origin }) => {
    if (!page || source !== page.contentWindow || origin !== new URL(page.src).origin) return;
    tell({ method: "onUrlChanged", url: data?.url });
  });
  registerNative("pay.webview", {
    methods: {
      launch: ({ url }: { url: string }) => load(url),
      reloadUrl: ({ url }: { url: string }) => load(url),
      close() {
        page?.remove();
        page = undefined;
      },
    },
    listen,
  });

  registerNative("url_launcher", {
    methods: {
      /** A browser does not tell which apps there are. */
      canLaunch: ({ url }: { url: string }) => paymentSchemes.includes(new URL(url).protocol),
      launch({ url }: { url: string }) {
        const { protocol, searchParams } = new URL(url);
        if (!paymentSchemes.includes(protocol)) throw new Error(`Not opened: ${protocol}`);
        if (cashier) visitApp(cashier(protocol.slice(0, -1), searchParams), { onAway });
        else location.assign(url);
      },
    },
  });
}
