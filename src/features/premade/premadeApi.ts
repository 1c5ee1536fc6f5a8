import { ask } from "../../base/ask";
import { toItems, toMap, toText } from "../../base/read";
import { Session } from "../../base/Session";
import { XhrError } from "../../base/Xhr";

export interface Choice {
  id: string;
  name: string;
}

/** What one can wish for in a game. */
export interface GameOptions extends Choice {
  areas: Choice[];
  preferences: Choice[];
}

export const loadOptions = async (signal: AbortSignal): Promise<GameOptions[]> =>
  toItems(await ask("match/option", { form: { rid: "" }, signal }), ({ top_category, sub_category, third_category }) => {
    const { id, top_category_name } = toMap(top_category);
    return {
      id: toText(id),
      name: toText(top_category_name),
      areas: toItems(sub_category, ({ id, sub_category_name: area }): Choice => ({ id: toText(id), name: toText(area) })),
      preferences: toItems(third_category, ({ id, third_category_name: wish }) => ({ id: toText(id), name: toText(wish) })),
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
  const form = {
    uid: Session.uid,
    top_category: category,
    sub_category: areas.join(),
    third_category: preferences.join(),
    is_modify: isModify ? 1 : 0,
    id: -1,
  };
  try {
    await ask("match/match", { form });
    return { is: "started" };
  } catch (error) {
    const { reply, message } = error instanceof XhrError ? error : new XhrError("Unknown");
    if (reply.error === "matching") return { is: "started" };
    return reply.error === "game.require" ? { is: "game.require" } : { is: "refused", text: message };
  }
}

export function stopMatch(category: string) {
  stopped = ask("match/stop", { form: { uid: Session.uid, rid: "", top_category: category } }).catch(() => {});
}

/** What the user does in his room; the next report tells it anew. */
export const report = (form: Record<string, number>) => void ask("match/report", { form }).catch(() => {});
