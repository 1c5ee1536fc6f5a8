/*
 * Keeps the results of games for two and turns them into the player card that clients get.
 * `noteDuelResult` stores counts, while `duelScore` also answers for users without a stored entry,
 * and `duelPlayerOf` derives percentages from it.
 */
import { ageOf } from "../../../wire/age";
import type { DuelPlayer } from "../../../wire/duel";
import { type Account, accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { persistentMap } from "../../world/kept";
import { seededRandom } from "../../world/seededRandom";
import { reputationOf } from "../companions/companions";

/** A user's results in games for two. */
interface Score {
  played: number;
  /** The number of games in which the user stayed to the end. */
  complete: number;
  won: number;
}

const scores = persistentMap<number, Score>("duelScores");

/** A user's results. Simulated people begin with some games played. */
export function duelScore({ uid, simulated }: Account): Score {
  const known = scores.get(uid);
  if (known || !simulated) return known ?? { played: 0, complete: 0, won: 0 };
  // Seeded with the uid, so a simulated person shows the same numbers at each call until a real
  // result is stored.
  const { int } = seededRandom(`duels ${uid}`);
  const played = int(20, 160);
  // With 40 games and a drawn 95, `complete` is 38.
  return { played, complete: Math.round((played * int(90, 101)) / 100), won: Math.round((played * int(30, 70)) / 100) };
}

export function noteDuelResult(uid: number, won: boolean, complete: boolean) {
  const who = accounts.get(uid);
  if (!who) return;
  // The first result is added on top of the starting numbers, so a simulated person's history does
  // not drop to one game.
  const score = scores.get(uid) ?? scores.add(uid, duelScore(who));
  score.played++;
  score.complete += Number(complete);
  score.won += Number(won);
}

/**
 * Gives 0 for no games instead of dividing by zero.
 */
const percent = (part: number, whole: number) => (whole ? Math.round((part / whole) * 100) : 0);

export function duelPlayerOf(who: Account): DuelPlayer {
  const { uid, icon, name, sex, title } = who;
  const { played, complete, won } = duelScore(who);
  return {
    uid,
    icon,
    name,
    sex,
    title,
    complete: played ? percent(complete, played) : 100,
    success: percent(won, played),
    year: ageOf(who.birthday, now()),
    credit: reputationOf(who).level,
  };
}
