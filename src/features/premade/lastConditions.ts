import { Config, setting } from "../../base/phone/Config";
import { fromJson, toList, toObject, toText } from "../../base/read";

/** The ids that the user chose last, by the game and the row of the form. */
const wish = setting("premade.wish", { of: "account", secret: false });
const all = () => toObject(fromJson(Config.get(wish) ?? ""));

export const lastConditions = {
  get: (category: string, row: string) => toList(all()[category + row]).map((id) => toText(id)),
  set: (category: string, row: string, ids: string[]) => Config.set(wish, JSON.stringify({ ...all(), [category + row]: ids })),
};
