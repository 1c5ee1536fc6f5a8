import { Config } from "../../../base/phone/Config";
import { Session } from "../../../base/session/Session";
import { Im } from "../../../link/im/Im";

/** Deletes also what a logout keeps on this device for the account's next login. */
export function forgetAccount(uid: number) {
  Im.forget(uid).catch(reportError);
  Session.logout();
  const names = new RegExp(`[.:_]${uid}(\\.|$)`);
  for (const key of Config.keys) if (names.test(key)) Config.delete(key);
}
