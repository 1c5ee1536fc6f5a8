import { eventCenter } from "../../base/events";
import { getManager } from "../../base/managers";
import { toInt, toObject, toText } from "../../base/read";
import { Session } from "../../base/session/Session";
import { noteLogin } from "./loginTime";

/**
 * Takes over the account that a login brought, and nothing if it is none: then `refusal` is the error's text.
 * Gives whether it is a new one, whose profile steps open.
 */
export async function finishLogin(account: unknown, refusal: string): Promise<"new" | "known"> {
  const { uid, token } = toObject(account);
  if (toInt(uid) <= 0 || !toText(token)) throw new Error(refusal);
  const origin = Session.uid;
  if (origin && origin !== toInt(uid)) Session.logout(); // pages, lists and wires were that one's
  await Session.setValues(account);
  noteLogin();
  eventCenter.emit("event.login", { origin, now: Session.uid });
  if (!Session.isNewcomer) return "known";
  getManager("login").openLoginProfile();
  return "new";
}
