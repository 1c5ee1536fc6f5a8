import { screen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import type { WebPage } from "./WebPageModel";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/webview": { args: WebPage };
    "/basewebview": { args: WebPage };
  }
}

screen("/webview", () => import("./WebScreen"));
screen("/basewebview", () => import("./WebScreen"));

/** Whatever else an address begins with could do more than show a page. */
export const isWebAddress = (url: string) => /^https?:\/\//.test(url);

/** A web page under a title of ours. */
export const WebviewScreen = { show: (page: WebPage) => stack.push("/webview", page) };

/** A web page that may speak to the app and names itself, if it is the service's own. */
export const BaseWebviewScreen = { show: (page: WebPage) => stack.push("/basewebview", page) };
