import { clock } from "../../base/clock";
import { Config, setting } from "../../base/phone/Config";
import { sleep } from "../../toolkit/timers";

/** By the service's clock. */
const loggedInAt = setting("login.at", { of: "account", secret: false });
let noted: Promise<unknown> = Promise.resolve();

/** A new phone knows that clock only once the login has opened a line. */
export function noteLogin() {
  const login = clock.start();
  const note = () => void Config.set(loggedInAt, `${Math.floor(clock.now - login.atMost())}`);
  note();
  noted = clock.told.then(note);
}

/** A clock in whole seconds is no more exact. */
const doubt = 2000;

/** Whether the service sent something before this login: it was for the one before, or is known by now. */
export async function isBeforeLogin(sentTime: number): Promise<boolean> {
  await Promise.race([noted, sleep(5000)]);
  const login = Config.getInt(loggedInAt);
  const isKnown = login <= clock.now; // a page that was closed too early has kept its phone's own time
  return isKnown && sentTime > 0 && sentTime < login - doubt;
}
