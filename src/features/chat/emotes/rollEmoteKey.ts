/** Emotes that are games of chance, with the number of outcomes. */
const games: Record<string, number> = { "yellow.16.gif": 6, "yellow.17.gif": 8, "yellow.18.gif": 3 };

/** The key to send. For a game it names the outcome: `yellow.16_3.gif`. */
export function rollEmoteKey(key: string, random = Math.random): string {
  const ways = games[key];
  return ways ? key.replace(/(?=\.gif$)/, `_${Math.floor(random() * ways)}`) : key;
}
