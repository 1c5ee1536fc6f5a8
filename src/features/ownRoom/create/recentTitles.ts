import { Config, setting } from "../../../base/phone/Config";
import { fromJson, toList, toText } from "../../../base/read";

/** A JSON list of the titles that were used last, newest first. */
const log = setting("private.room.log", { of: "account", secret: false });

const maxTitles = 9;

export const recentTitles = {
  get: (): string[] => toList(fromJson(Config.get(log))).map((title) => toText(title)),
  add(title: string) {
    const others = recentTitles.get().filter((other) => other !== title);
    return Config.set(log, JSON.stringify([title, ...others].slice(0, maxTitles)));
  },
};
