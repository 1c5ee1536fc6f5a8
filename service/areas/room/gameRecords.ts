import type { Account } from "../../world/accounts";
import { persistentMap } from "../../world/kept";
import { seededRandom } from "../../world/seededRandom";

/** A user's results in the rooms' games. */
interface GameRecords {
  under: { populace: number; under: number };
  guess: { total: number; thumbs_up: number; score: number };
  /** `total`: all rounds that the user won, `win`: those that he won as a wolf. */
  wolf: { total: number; win: number };
}
export type CountedGame = keyof GameRecords;

const records = persistentMap<number, Map<CountedGame, Record<string, number>>>("gameRecords");

const none: GameRecords = {
  under: { populace: 0, under: 0 },
  guess: { total: 0, thumbs_up: 0, score: 0 },
  wolf: { total: 0, win: 0 },
};

/** Adds the results of a finished game to the user's record. */
export function addGameResults<Game extends CountedGame>(uid: number, game: Game, gain: Partial<GameRecords[Game]>) {
  const so = records.get(uid)?.get(game) ?? {};
  const sum = Object.entries(gain).map(([name, value]) => [name, (so[name] ?? 0) + Number(value)]);
  records.getOrCreateMap(uid).set(game, { ...so, ...Object.fromEntries(sum) });
}

const invented: { [Game in CountedGame]: (total: number, int: (from: number, to: number) => number) => GameRecords[Game] } = {
  under: (total, int) => ({ populace: total, under: int(0, total) }),
  guess: (total, int) => ({ total, thumbs_up: int(0, total * 4), score: total * int(12, 30) }),
  wolf: (total, int) => ({ total, win: int(0, total) }),
};

/** Invented earlier results of simulated people. Real users have none. */
function before({ uid, simulated }: Account, game: CountedGame): Record<string, number> {
  const luck = seededRandom(`${game} ${uid}`);
  return !simulated || luck.next() < 0.5 ? none[game] : invented[game](luck.int(4, 90), luck.int);
}

function recordOf(who: Account, game: CountedGame) {
  const [past, now] = [before(who, game), records.get(who.uid)?.get(game) ?? {}];
  return Object.fromEntries(Object.entries(past).map(([name, value]) => [name, value + (now[name] ?? 0)]));
}

const isPlayed = (record: Record<string, number>) => Object.values(record).some((value) => value > 0);

/**
 * The results that a room shows of a user: those of its game, else of all games. "guess" and "wolf" both have a
 * `total`, so only the one with more rounds is included.
 */
export function shownGameRecordOf(who: Account, game: string): Record<string, number> {
  if (game in none) return recordOf(who, game as CountedGame);
  const [under, guess, wolf] = [recordOf(who, "under"), recordOf(who, "guess"), recordOf(who, "wolf")];
  const other = (guess.total ?? 0) >= (wolf.total ?? 0) ? guess : wolf;
  return { ...(isPlayed(under) && under), ...(isPlayed(other) && other) };
}
