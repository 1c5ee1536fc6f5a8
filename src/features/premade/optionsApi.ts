import { toInt, toItems, toList, toObject, toText } from "../../base/read";
import { ask } from "../../base/requests/ask";

interface Choice {
  id: string;
  name: string;
}

/** What can be chosen for a game. */
export interface GameOptions {
  id: string;
  name: string;
  areas: Choice[];
  preferences: Choice[];
  /** The numbers of players that a room may search for. */
  needs: number[];
}

/** With `rid`, the game of that room comes first. */
export const loadOptions = async (rid: number | undefined, signal: AbortSignal): Promise<GameOptions[]> =>
  toItems(await ask("match/option", { form: { rid: rid ?? "" }, signal }), (game) => {
    const { id, top_category_name } = toObject(game.top_category);
    return {
      id: toText(id),
      name: toText(top_category_name),
      areas: toItems(game.sub_category, ({ id, sub_category_name: name }) => readChoice(id, name)),
      preferences: toItems(game.third_category, ({ id, third_category_name: name }) => readChoice(id, name)),
      needs: toList(game.need).flatMap((need) => toInt(need) || []),
    };
  });

const readChoice = (id: unknown, name: unknown): Choice => ({ id: toText(id), name: toText(name) });

/** Finds a room with companions who take orders. Returns 0 if there is none. */
export const tryOrder = async (signal: AbortSignal) => toInt(await ask("room/idleorderroom", { form: { type: "game" }, signal }));

/** Finds a room where the user can play with others at once. Returns 0 if there is none. */
export const tryGame = async (signal: AbortSignal) => toInt(toObject(await ask("room/idlegameroom", { form: {}, signal })).rid);
