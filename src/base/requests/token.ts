import { eventCenter } from "../events";
import { System } from "../phone/System";
import { fromJson, toObject, toText } from "../read";
import { Session } from "../session/Session";
import { isLocalDomain, isOwnHost } from "./ownDomains";

declare module "../events" {
  interface EventMap {
    "System.Need.Login": undefined;
    /** The login has ended. The data is the service's text about it. */
    "Login.Refused": string;
  }
}

/** Whether a request may carry the token: only encrypted or on this machine, and never for reports. */
export const mayCarryToken = (url: string) =>
  isOwnHost(url) && !url.startsWith(System.logDomain) && (url.startsWith("https:") || isLocalDomain(new URL(url).hostname));

/** The token for a request to this URL; undefined if it must not carry one. */
export const sessionTokenFor = (url: string) => (Session.isLogined && mayCarryToken(url) ? Session.token : undefined);

/**
 * Ends the login if one of our own hosts says so in its `user-status`, and returns the service's text. A late response to an
 * old token does not end the new login.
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
