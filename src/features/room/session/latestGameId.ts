import type { Serial } from "../../../../wire/requestSchema";

/** The id of the game that began last, among those on the seats. */
export const latestGameId = (games: readonly Serial[]): Serial =>
  games.reduce<Serial>((last, game) => (BigInt(game) > BigInt(last) ? game : last), "");
