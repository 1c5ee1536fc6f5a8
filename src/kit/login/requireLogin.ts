import { getManager } from "../../base/managers";
import { Session } from "../../base/session/Session";

/** Tells whether somebody is logged in. If not, the login sheet opens. */
export function requireLogin(): boolean {
  if (!Session.isLogined) getManager("login").show();
  return Session.isLogined;
}
