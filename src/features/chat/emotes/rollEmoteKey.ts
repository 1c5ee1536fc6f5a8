/** Emotes that are games, and in how many ways each can come out. */
const games: Record<string, number> = { "yellow.16.gif": 6, "yellow.17.gif": 8, "yellow.18.gif": 3 };

/** The key that is sent: that of a game names what was drawn, `yellow.16_3.gif`. */
export function rollEmoteKey(key: string, random = Math.random): string {
  const ways = games[key];
  return ways ? key.replace(/(?=\.gif$)/, `_${Math.floor(random() * ways)}`) : key;
}
