/*
 * Turns the text of an in-app link into a function that opens its target, without opening anything
 * yet. The part before `?` picks an entry of `pages`, and the entry checks the parameters and
 * returns the function, or undefined if they don't fit. A caller can thus tell whether a link
 * leads anywhere before it runs it.
 */
import { getManager } from "../../base/managers";
import { toInt } from "../../base/read";
import { UrlLauncher } from "../../link/UrlLauncher";
import { isWebAddress, WebviewScreen } from "./openWeb";
import { R } from "./R";

type Open = () => unknown;

function toRoom({ rid }: Record<string, string>): Open | undefined {
  return rid === undefined ? undefined : () => getManager("room").followRoomLink(toInt(rid));
}

/** What each page name of a link opens. */
const pages: Record<string, (params: Record<string, string>) => Open | undefined> = {
  // The default title applies only if the parameter is absent; an empty `title=` stays empty.
  webview: ({ source: url = "", title = R.string("base_web") }) =>
    isWebAddress(url) ? () => WebviewScreen.show({ url, title }) : undefined,
  safari: ({ source = "" }) => (isWebAddress(source) ? () => UrlLauncher.launch(source) : undefined),
  userchat({ type, targetId, title = "" }) {
    // The type is passed on to the chat manager, so other values, such as `friend`, open nothing.
    if ((type !== "private" && type !== "group") || targetId === undefined) return undefined;
    return () => getManager("chat").openUserChatScreen({ type, targetId: toInt(targetId), title });
  },
  fleetsetting({ groupId }) {
    if (groupId === undefined) return undefined;
    return () => getManager("fleet").openFleetSettingScreen({ groupId: toInt(groupId), display: "browse" });
  },
  room: toRoom,
  chatroomdisplay: toRoom,
  chatoom: toRoom, // misspelt in some links
  about: () => () => getManager("settings").openAboutScreen(),
  vip: () => () => getManager("vip").show(),
  help: () => () => getManager("settings").openHelpScreen(),
  balance: () => () => getManager("settings").openBalanceScreen(),
  banner: () => () => getManager("main").openBannerScreen(),
};

/**
 * The function that opens a link such as `room?rid=7` of a message
 * or banner, or undefined. Any user may have written the link.
 */
export function parseInAppLink(link: string): Open | undefined {
  // Only the text up to a second `?` is read, so an address in `source` has to encode its own as
  // `%3F`.
  const [page = "", query] = link.split("?");
  const name = page.toLowerCase();
  // If a parameter is repeated, `Object.fromEntries` keeps the last value.
  return Object.hasOwn(pages, name) ? pages[name]?.(Object.fromEntries(new URLSearchParams(query))) : undefined;
}
