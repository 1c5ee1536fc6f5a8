import type { Serial } from "../../../../wire/questions";

/** The game that began last, of those that seats name. */
export const newestOf = (games: readonly Serial[]): Serial =>
  games.reduce<Serial>((last, game) => (BigInt(game) > BigInt(last) ? game : last), "");
