import { Config } from "../../../base/phone/Config";
import { fromJson, toList, toText } from "../../../base/read";

declare module "../../../base/phone/Config" {
  interface Settings {
    /** A JSON list of the titles that were used last, newest first. */
    "private.room.log": string;
  }
}

const most = 9;

export const recentTitles = {
  get: (): string[] => toList(fromJson(Config.get("private.room.log"))).map((title) => toText(title)),
  add(title: string) {
    const others = recentTitles.get().filter((other) => other !== title);
    return Config.set("private.room.log", JSON.stringify([title, ...others].slice(0, most)));
  },
};
