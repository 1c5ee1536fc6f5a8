import { ask } from "../../base/ask";
import { toItems, toMap, toText } from "../../base/read";
import { Session } from "../../base/Session";
import { System } from "../../base/System";
import { Xhr } from "../../base/Xhr";

export interface Choice {
  id: string;
  name: string;
}

/** What one can wish for in a game. */
export interface GameOptions extends Choice {
  areas: Choice[];
  preferences: Choice[];
}

const choices = (value: unknown, name: string) =>
  toItems(value, (item): Choice => ({ id: toText(item.id), name: toText(item[name]) }));

export const loadOptions = async (signal: AbortSignal): Promise<GameOptions[]> =>
  toItems(await ask("match/option", { form: { rid: "" }, signal }), ({ top_category, sub_category, third_category }) => {
    const { id, top_category_name } = toMap(top_category);
    return {
      id: toText(id),
      name: toText(top_category_name),
      areas: choices(sub_category, "sub_category_name"),
      preferences: choices(third_category, "third_category_name"),
    };
  });

interface Search {
  category: string;
  /** The user wants to say anew whom he looks for. */
  isModify: boolean;
  areas?: readonly string[];
  preferences?: readonly string[];
}

/** "game.require": the service first wants to know whom to look for. `text` tells any other refusal. */
export type SearchAnswer = { is: "started" } | { is: "game.require" } | { is: "refused"; text: string };

/** The end of the last search may still be on its way: it must not end the next one. */
let stopped: Promise<unknown> = Promise.resolve();

export async function tryMatch({ category, isModify, areas = [], preferences = [] }: Search): Promise<SearchAnswer> {
  await stopped;
  const { value, error } = await Xhr.postJson(`${System.domain}match/match`, {
    uid: Session.uid,
    top_category: category,
    sub_category: areas.join(),
    third_category: preferences.join(),
    is_modify: isModify ? 1 : 0,
    id: -1,
  });
  const reply = toMap(value);
  if (reply.success === true || reply.error === "matching") return { is: "started" };
  if (reply.error === "game.require") return { is: "game.require" };
  return { is: "refused", text: error?.message ?? toText(reply.msg) };
}

export function stopMatch(category: string) {
  stopped = ask("match/stop", { form: { uid: Session.uid, rid: "", top_category: category } }).catch(() => {});
}
