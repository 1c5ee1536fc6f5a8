import { eventCenter } from "../events";
import { System } from "../phone/System";
import { fromJson, toObject, toText } from "../read";
import { Session } from "../session/Session";
import { isLocalDomain, isOwnHost } from "./ownDomains";

declare module "../events" {
  interface EventMap {
    "System.Need.Login": undefined;
    /** The service's words for it, which follow. */
    "Login.Refused": string;
  }
}

/** The token travels encrypted, or does not leave this machine. Reports never carry it. */
export const mayCarryToken = (url: string) =>
  isOwnHost(url) && !url.startsWith(System.logDomain) && (url.startsWith("https:") || isLocalDomain(new URL(url).hostname));

/** Who asks, for where that may be told. */
export const sessionTokenFor = (url: string) => (Session.isLogined && mayCarryToken(url) ? Session.token : undefined);

/**
 * Obeys one of our own hosts that says in its `user-status` that the login is over, and gives its words.
 * A late refusal of an old token must not end the new login.
 */
export function handleUserStatus(url: string, userStatus: string | null, token: string | undefined): string | undefined {
  const { status, msg } = toObject(fromJson(userStatus ?? ""));
  if (status !== 403 || !isOwnHost(url)) return undefined;
  if (token !== (Session.isLogined ? Session.token : undefined)) return "";
  if (Session.isLogined) Session.logout();
  eventCenter.emit("System.Need.Login");
  eventCenter.emit("Login.Refused", toText(msg));
  return toText(msg);
}
