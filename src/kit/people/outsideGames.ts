import { R } from "./R";

/** Games outside of the app, by the type of the room that plays them. `code`: id in a search for players. */
export const outsideGames: ReadonlyMap<string | undefined, { code: string; name(): string }> = new Map([
  ["chook", { code: "1", name: () => R.string("game_peace") }],
  ["king", { code: "2", name: () => R.string("game_king") }],
]);
