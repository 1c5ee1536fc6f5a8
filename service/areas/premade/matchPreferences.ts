/*
 * Turns a user's choice of play area and play style into lists of ids, and remembers it per user
 * and game. The options offered to the client and the ids read back from its form both come from
 * the same two name lists, so their order fixes what a stored id means.
 */
import type { MatchOption } from "../../../wire/premade";
import type { RequestFields } from "../../../wire/requestSchema";
import type { Account } from "../../world/accounts";
import { persistentMap } from "../../world/kept";
import type { MatchPreferences } from "../room/Room";

const areas = ["微信区", "QQ区"];
const preferences = ["随缘开黑", "高手上分", "声音好听", "带带萌新"];
/**
 * In category "2" the first area and the first preference both get the id "20"; each is read from
 * its own form field.
 */
const idOf = (category: string, index: number) => `${category}${index}`;

/** The last preferences of each user, by game. */
const last = persistentMap<number, Map<string, MatchPreferences>>("wishes");

export const matchPreferencesOf = ({ uid }: Account, category: string): MatchPreferences | undefined =>
  last.get(uid)?.get(category);

type Sent = Pick<RequestFields["match/match"], "sub_category" | "third_category">;

/** Reads the preferences from the form of a search or of a call for players. Stores them, unless there are none. */
export function saveMatchPreferences({ uid }: Account, category: string, form: Sent): MatchPreferences | undefined {
  // Walks the known names, so unknown ids and duplicates drop out: "21,20,99" in category "2"
  // gives ["20", "21"].
  const known = (text = "", names: string[]) =>
    names.map((_, index) => idOf(category, index)).filter((id) => text.split(",").includes(id));
  const wish = { areas: known(form.sub_category, areas), preferences: known(form.third_category, preferences) };
  // An empty choice leaves an earlier stored one untouched.
  if (!wish.areas.length && !wish.preferences.length) return undefined;
  last.getOrCreateMap(uid).set(category, wish);
  return wish;
}

export const optionsFor = (category: string): Pick<MatchOption, "sub_category" | "third_category"> => ({
  sub_category: areas.map((name, index) => ({ id: idOf(category, index), sub_category_name: name })),
  third_category: preferences.map((name, index) => ({ id: idOf(category, index), third_category_name: name })),
});
