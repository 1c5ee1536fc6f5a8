import { emoteOutcomes } from "../../../../wire/emotes/emoteOutcomes";

/** The key to send. For a game of chance it names the outcome: `yellow.16_3.gif`. */
export function rollEmoteKey(key: string, random = Math.random): string {
  const ways = emoteOutcomes[key]?.length;
  return ways ? key.replace(/(?=\.gif$)/, `_${Math.floor(random() * ways)}`) : key;
}
