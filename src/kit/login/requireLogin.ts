import { getManager } from "../../base/managers";
import { Session } from "../../base/session/Session";

/** Gives whether a user is logged in. If not, the login sheet opens. */
export function requireLogin(): boolean {
  if (!Session.isLogined) getManager("login").show();
  return Session.isLogined;
}
