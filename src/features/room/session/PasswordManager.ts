import { clock } from "../../../base/clock";
import { Config, setting } from "../../../base/phone/Config";
import { fromJson, toInt, toObject, toText } from "../../../base/read";

const day = 86_400_000;
const passwordOf = (rid: number) => setting(`Qz.Room.Password.${rid}`, { of: "account", secret: true });

/** Remembers for a day what opened a locked room. */
export const PasswordManager = {
  getValue(rid: number): string {
    const { dateline, password } = toObject(fromJson(Config.get(passwordOf(rid))));
    return clock.isNear(toInt(dateline), day) ? toText(password) : "";
  },
  setValue: (rid: number, password: string) => Config.set(passwordOf(rid), JSON.stringify({ dateline: clock.now, password })),
  remove: (rid: number) => Config.delete(passwordOf(rid)),
};
