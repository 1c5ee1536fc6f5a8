import { clock } from "../../base/clock";
import { Config, setting } from "../../base/phone/Config";
import { sleep } from "../../toolkit/timers";

/** Time of the login by the service's clock. */
const loggedInAt = setting("login.at", { of: "account", secret: false });
let noted: Promise<unknown> = Promise.resolve();

/** Stores the time of the login. A new phone learns the service's time only later, so it is then corrected. */
export function noteLogin() {
  const login = clock.start();
  const note = () => void Config.set(loggedInAt, `${Math.floor(clock.now - login.atMost())}`);
  note();
  noted = clock.told.then(note);
}

/** Tolerance in milliseconds, as the service's times are in whole seconds. */
const doubt = 2000;

/** Whether the service sent something before this login, so that it is not new to the user. */
export async function isBeforeLogin(sentTime: number): Promise<boolean> {
  await Promise.race([noted, sleep(5000)]);
  const login = Config.getInt(loggedInAt);
  const isKnown = login <= clock.now; // a login in the future was stored by a wrong phone clock
  return isKnown && sentTime > 0 && sentTime < login - doubt;
}
