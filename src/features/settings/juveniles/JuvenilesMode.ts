import { Config, setting } from "../../../base/phone/Config";
import { Session } from "../../../base/session/Session";

const isOn = () => setting(`juveniles_switch:${Session.uid}`, { of: "phone", secret: false });
const password = () => setting(`juveniles_pwd:${Session.uid}`, { of: "phone", secret: true });

/** The youth mode. Each account of this device has its own switch and password. */
export const JuvenilesMode = {
  isActive: () => Config.get(isOn()) === "true",
  turn: (on: boolean) => Config.set(isOn(), `${on}`),
  get password() {
    return Config.get(password());
  },
  setPassword: (text: string) => Config.set(password(), text),
};
