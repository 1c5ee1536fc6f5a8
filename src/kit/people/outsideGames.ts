import { R } from "./R";

/** Games outside the app that rooms play together, by the type of such a room. `code` names them for those who look for players. */
export const outsideGames: ReadonlyMap<string | undefined, { code: string; name(): string }> = new Map([
  ["chook", { code: "1", name: () => R.string("game_peace") }],
  ["king", { code: "2", name: () => R.string("game_king") }],
]);
