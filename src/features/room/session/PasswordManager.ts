import { Config } from "../../../base/phone/Config";
import { fromJson, toInt, toMap, toText } from "../../../base/read";

const day = 86_400_000;

/** Remembers for a day what opened a locked room. */
export const PasswordManager = {
  getValue(rid: number): string {
    const { dateline, password } = toMap(fromJson(Config.get(`Qz.Room.Password.${rid}`)));
    return Date.now() - toInt(dateline) < day ? toText(password) : "";
  },
  setValue: (rid: number, password: string) =>
    Config.set(`Qz.Room.Password.${rid}`, JSON.stringify({ dateline: Date.now(), password })),
  remove: (rid: number) => Config.delete(`Qz.Room.Password.${rid}`),
};
