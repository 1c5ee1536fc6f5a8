import type { Serial } from "../../../../wire/requestSchema";

/** The game that began last, of those that seats name. */
export const latestGameId = (games: readonly Serial[]): Serial =>
  games.reduce<Serial>((last, game) => (BigInt(game) > BigInt(last) ? game : last), "");
