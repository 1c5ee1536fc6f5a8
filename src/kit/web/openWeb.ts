import { getManager } from "../../base/managers";
import { isAppHost } from "../../base/requests/ownDomains";
import { registerScreen } from "../../toolkit/PageStack";
import { parseUrl } from "../../toolkit/parseUrl";
import { stack } from "../../toolkit/stack";
import type { WebPage } from "./WebPageModel";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/webview": { args: WebPage };
    "/basewebview": { args: WebPage };
  }
}

registerScreen("/webview", () => import("./WebScreen"));
registerScreen("/basewebview", () => import("./WebScreen"));

/** Whatever else an address begins with could do more than show a page. */
export const isWebAddress = (url: string) => /^https?:\/\//.test(url);

/** The address of one of the app's pages opens that page, whatever is asked behind it. Anything else there is the service's. */
export function openAppPage(url: string): boolean {
  const { pathname = "", searchParams } = parseUrl(url) ?? {};
  if (!isAppHost(url)) return false;
  if (searchParams?.has("q")) return false; // an article of the help: its list has the same path
  const [, rid] = /^\/room\/(\d+)$/.exec(pathname) ?? [];
  if (rid) getManager("room").followRoomLink(Number(rid));
  else if (pathname === "/") stack.popUntil("/");
  else return stack.openLink(pathname) !== undefined;
  return true;
}

const show = (screen: "/webview" | "/basewebview") => (page: WebPage) => void (openAppPage(page.url) || stack.push(screen, page));

/** A web page under a title of ours. */
export const WebviewScreen = { show: show("/webview") };

/** A web page that may speak to the app and names itself, if it is the service's own. */
export const BaseWebviewScreen = { show: show("/basewebview") };
