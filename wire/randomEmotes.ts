/** The emotes with a random result, such as dice, and their number of results. */
const ways = new Map<unknown, number>(
  Object.entries({ dice: 6, stone: 3, stone_new: 3, rand: 8, rand_new: 8, coin: 2, coin_new: 2 }),
);

export const isRandomEmote = (emote: string) => ways.has(emote);

/** The random result of an emote, as its message carries it. An empty list for all other emotes. */
export function rollEmote(emote: unknown): number[] {
  const count = ways.get(emote);
  return count ? [Math.floor(Math.random() * count)] : [];
}
