import type { Account } from "../../world/accounts";
import { persistentMap } from "../../world/kept";
import { seededRandom } from "../../world/seededRandom";

/** What the rooms' games count of somebody. */
interface GameRecords {
  under: { populace: number; under: number };
  guess: { total: number; thumbs_up: number; score: number };
  /** All rounds that he won, and those of them that he won as a wolf. */
  wolf: { total: number; win: number };
}
export type CountedGame = keyof GameRecords;

const records = persistentMap<number, Map<CountedGame, Record<string, number>>>("gameRecords");

const none: GameRecords = {
  under: { populace: 0, under: 0 },
  guess: { total: 0, thumbs_up: 0, score: 0 },
  wolf: { total: 0, win: 0 },
};

/** A game is over for somebody: adds what it brought him. */
export function countGame<Game extends CountedGame>(uid: number, game: Game, gain: Partial<GameRecords[Game]>) {
  const so = records.get(uid)?.get(game) ?? {};
  const sum = Object.entries(gain).map(([name, value]) => [name, (so[name] ?? 0) + Number(value)]);
  records.getOrCreateMap(uid).set(game, { ...so, ...Object.fromEntries(sum) });
}

/** Simulated people have played before. */
function before({ uid, simulated }: Account, game: CountedGame): Record<string, number> {
  const { int, next } = seededRandom(`${game} ${uid}`);
  if (!simulated || next() < 0.5) return none[game];
  const total = int(4, 90);
  if (game === "under") return { populace: total, under: int(0, total) };
  return game === "wolf" ? { total, win: int(0, total) } : { total, thumbs_up: int(0, total * 4), score: total * int(12, 30) };
}

function recordOf(who: Account, game: CountedGame) {
  const [past, now] = [before(who, game), records.get(who.uid)?.get(game) ?? {}];
  return Object.fromEntries(Object.entries(past).map(([name, value]) => [name, value + (now[name] ?? 0)]));
}

const isPlayed = (record: Record<string, number>) => Object.values(record).some((value) => value > 0);

/**
 * In a game's room that game's record. Elsewhere all of them, but of two games that count their rounds
 * under the same name only the one with more of them.
 */
export function recordFor(who: Account, game: string): Record<string, number> {
  if (game in none) return recordOf(who, game as CountedGame);
  const [under, guess, wolf] = [recordOf(who, "under"), recordOf(who, "guess"), recordOf(who, "wolf")];
  const other = (guess.total ?? 0) >= (wolf.total ?? 0) ? guess : wolf;
  return { ...(isPlayed(under) && under), ...(isPlayed(other) && other) };
}
