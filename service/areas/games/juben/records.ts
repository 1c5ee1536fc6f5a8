import type { Account } from "../../../world/accounts";
import { persistentMap } from "../../../world/kept";
import { Refusal } from "../../../world/Refusal";
import { seededRandom } from "../../../world/seededRandom";

interface Finished {
  times: number;
  /** The user's rating of the script, from 2 to 10, or 0 for none. */
  score: number;
}

const finished = persistentMap<number, Map<number, Finished>>("jubenFinished");
const quits = persistentMap<number, number>("jubenQuits");

/** Invented earlier games of simulated people. Real users have none. */
const past = ({ uid, simulated }: Account) => {
  const { next, int } = seededRandom(`juben ${uid}`);
  return simulated ? { times: next() < 0.15 ? 1 : 0, quits: next() < 0.12 ? int(1, 5) : 0 } : { times: 0, quits: 0 };
};

export const playCountOf = (who: Account, jid: number) => past(who).times + (finished.get(who.uid)?.get(jid)?.times ?? 0);
export const quitsOf = (who: Account) => past(who).quits + (quits.get(who.uid) ?? 0);
export const noteQuit = (uid: number) => void quits.set(uid, (quits.get(uid) ?? 0) + 1);

export function noteFinished(uid: number, jid: number) {
  const { times = 0, score = 0 } = finished.get(uid)?.get(jid) ?? {};
  finished.getOrCreateMap(uid).set(jid, { times: times + 1, score });
}

/** The user's rating of a script, or 0. Refuses if he has not played it to its end. */
export function requireScriptScore(uid: number, jid: number) {
  const record = finished.get(uid)?.get(jid);
  if (!record) throw new Refusal("玩完这个剧本才能查看真相");
  return record.score;
}

export function rateScript(uid: number, jid: number, score: number) {
  if (requireScriptScore(uid, jid)) throw new Refusal("你已经打过分了");
  if (![2, 4, 6, 8, 10].includes(score)) throw new Refusal("分数异常");
  const { times = 1 } = finished.get(uid)?.get(jid) ?? {};
  finished.getOrCreateMap(uid).set(jid, { times, score });
}
