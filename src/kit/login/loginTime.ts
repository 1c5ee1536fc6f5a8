import { Config, setting } from "../../base/phone/Config";
import { VqWebSocket } from "../../link/VqWebSocket";

/** By this phone's clock, which may be another than the service's. */
const loggedInAt = setting("login.at", { of: "account", secret: false });
export const noteLogin = () => Config.set(loggedInAt, `${Date.now()}`);

/** Two clocks in whole seconds never agree better. */
const doubt = 2000;

/** Whether the service sent something before this login: it was for the one before, or is known by now. */
export function isBeforeLogin(sentTime: number): boolean {
  const login = Config.getInt(loggedInAt);
  const age = VqWebSocket.instance.unix * 1000 - sentTime;
  return login > 0 && sentTime > 0 && age > Date.now() - login + doubt;
}
