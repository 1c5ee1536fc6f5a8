import { eventCenter } from "../../base/events";
import { getManager } from "../../base/managers";
import { toInt, toObject, toText } from "../../base/read";
import { Session } from "../../base/session/Session";
import { noteLogin } from "./loginTime";

/**
 * Logs in with the account of a login response, or throws an error with the text `refusal` if it holds none. Returns whether
 * the account is new: then its profile steps open.
 */
export async function finishLogin(account: unknown, refusal: string): Promise<"new" | "known"> {
  const { uid, token } = toObject(account);
  if (toInt(uid) <= 0 || !toText(token)) throw new Error(refusal);
  const origin = Session.uid;
  if (origin && origin !== toInt(uid)) Session.logout(); // ends the pages, lists and connections of the earlier account
  await Session.setValues(account);
  noteLogin();
  eventCenter.emit("event.login", { origin, now: Session.uid });
  if (!Session.isNewcomer) return "known";
  getManager("login").openLoginProfile();
  return "new";
}
