import { getManager } from "../../base/managers";
import { Session } from "../../base/session/Session";

/** Returns whether a user is logged in. If not, opens the login sheet. */
export function ensureLogin(): boolean {
  if (!Session.isLogined) getManager("login").show();
  return Session.isLogined;
}
