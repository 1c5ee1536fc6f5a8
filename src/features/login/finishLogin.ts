import { eventCenter } from "../../base/events";
import { getManager } from "../../base/managers";
import { toInt, toMap, toText } from "../../base/read";
import { Session } from "../../base/Session";
import { stack } from "../../toolkit/stack";
import { R } from "./R";

/**
 * Takes over the account that a login brought, and nothing if it is none: then `refusal` is the error's text.
 * Gives whether it is a new one, whose profile steps open.
 */
export async function finishLogin(account: unknown, refusal = R.string("login_failed")): Promise<"new" | "known"> {
  const { uid, token } = toMap(account);
  if (toInt(uid) <= 0 || !toText(token)) throw new Error(refusal);
  const origin = Session.uid;
  await Session.setValues(account);
  eventCenter.emit("event.login", { origin, now: Session.uid });
  if (origin && origin !== Session.uid) stack.popUntil("/"); // those pages were another one's
  if (Session.role !== "REG") return "known";
  getManager("login").openLoginProfile();
  return "new";
}
