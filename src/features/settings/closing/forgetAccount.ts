import { Config } from "../../../base/phone/Config";
import { Session } from "../../../base/session/Session";
import { Im } from "../../../link/im/Im";

/** What a logout leaves on this device for the next login of the same account: there is none. */
export function forgetAccount(uid: number) {
  Im.forget(uid).catch(reportError);
  Session.logout();
  const names = new RegExp(`[.:_]${uid}(\\.|$)`);
  for (const key of Config.keys) if (names.test(key)) Config.delete(key);
}
