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

/** Whether an address is one of a web page. Other schemes could do more than show a page. */
export const isWebAddress = (url: string) => /^https?:\/\//.test(url);

/**
 * Opens the page of the app that has this web address. False for
 * all other addresses, which belong to the service or other sites.
 */
export function openAppPage(url: string): boolean {
  const { pathname = "", searchParams } = parseUrl(url) ?? {};
  if (!isAppHost(url)) return false;
  if (searchParams?.has("q")) return false; // a help article, which only has the path of the app's help page
  const [, rid] = /^\/room\/(\d+)$/.exec(pathname) ?? [];
  if (rid) getManager("room").followRoomLink(Number(rid));
  else if (pathname === "/") stack.popUntil("/");
  else return stack.openLink(pathname) !== undefined;
  return true;
}

const show = (screen: "/webview" | "/basewebview") => (page: WebPage) => void (openAppPage(page.url) || stack.push(screen, page));

/** Opens a web page under the given title. */
export const WebviewScreen = { show: show("/webview") };

/** Opens a web page that may call the app and set its title, if it is one of the service. */
export const BaseWebviewScreen = { show: show("/basewebview") };
