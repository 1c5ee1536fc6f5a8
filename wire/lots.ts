/** Emotes of a room that chance ends, and in how many ways. */
const ways = new Map<unknown, number>(
  Object.entries({ dice: 6, stone: 3, stone_new: 3, rand: 8, rand_new: 8, coin: 2, coin_new: 2 }),
);

export const isLot = (emote: string) => ways.has(emote);

/** How it comes out, as its message carries it. All other emotes have an empty list. */
export function castLot(emote: unknown): number[] {
  const count = ways.get(emote);
  return count ? [Math.floor(Math.random() * count)] : [];
}
