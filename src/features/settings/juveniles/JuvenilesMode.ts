import { Config } from "../../../base/phone/Config";
import { Session } from "../../../base/session/Session";

declare module "../../../base/phone/Config" {
  interface Settings {
    [on: `juveniles_switch:${number}`]: string;
    [password: `juveniles_pwd:${number}`]: string;
  }
}

/** Each account of this device has its own switch and password. */
export const JuvenilesMode = {
  isActive: () => Config.get(`juveniles_switch:${Session.uid}`) === "true",
  turn: (on: boolean) => Config.set(`juveniles_switch:${Session.uid}`, `${on}`),
  get password() {
    return Config.get(`juveniles_pwd:${Session.uid}`);
  },
  setPassword: (password: string) => Config.set(`juveniles_pwd:${Session.uid}`, password),
};
