import { clock } from "../../../base/clock";
import { Config, setting } from "../../../base/phone/Config";
import { fromJson, toInt, toObject, toText } from "../../../base/read";

const day = 86_400_000;
const passwordOf = (rid: number) => setting(`Qz.Room.Password.${rid}`, { of: "account", secret: true });

/** Stores the passwords of locked rooms for a day. */
export const PasswordManager = {
  getValue(rid: number): string {
    const { dateline, password } = toObject(fromJson(Config.get(passwordOf(rid))));
    return clock.isNear(toInt(dateline), day) ? toText(password) : "";
  },
  setValue: (rid: number, password: string) => Config.set(passwordOf(rid), JSON.stringify({ dateline: clock.now, password })),
  remove: (rid: number) => Config.delete(passwordOf(rid)),
};
