import { accountRelations } from "../../world/accountRelations";
import { type Account, accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { persistentMap } from "../../world/kept";
import { seededRandom } from "../../world/seededRandom";
import { guardTerm } from "../room/roomGuards";

/** The levels of guards: 1 is the highest. `guardNames` has their names. */
export const guardLevels = [1, 2, 3] as const;
export type GuardLevel = (typeof guardLevels)[number];

interface Term {
  until: number;
  /** When the guard last paid. Among guards of the same level the newest comes first. */
  since: number;
}

/** Guards' terms by the guarded user and the guard. */
const guards = persistentMap<number, Map<number, Partial<Record<GuardLevel, Term>>>>("guardTerms");

/** Makes `by` a guard of `to`, or adds a term. */
export function addGuardTerm(to: number, by: number, level: GuardLevel) {
  const terms = guards.get(to)?.get(by);
  const until = Math.max(terms?.[level]?.until ?? 0, now()) + guardTerm;
  guards.getOrCreateMap(to).set(by, { ...terms, [level]: { until, since: now() } });
}

/** The guard levels that `by` has for `to` now. */
export const levelsOf = (to: number, by: number): GuardLevel[] =>
  guardLevels.filter((level) => (guards.get(to)?.get(by)?.[level]?.until ?? 0) > now());

/** Whether a user is a guard of anyone now. */
export const isGuard = (by: number) => [...guards.keys()].some((to) => levelsOf(to, by).length > 0);

/** Invented guards of simulated users, who renew at the end of each term. */
function before({ uid, simulated, title }: Account): [number, GuardLevel, Term][] {
  if (!simulated || !title) return [];
  const { pickFrom, int } = seededRandom(`guards ${uid}`);
  const others = [...accounts.all.values()].filter((other) => other.simulated && other.uid !== uid);
  return Array.from({ length: title * 3 }, (_, since) => {
    const level = int(1, 4) as GuardLevel;
    return [pickFrom(others).uid, level, { until: now() + guardTerm - ((now() + int(0, guardTerm)) % guardTerm), since }];
  });
}

function bestOf(to: number, by: number): [number, GuardLevel, Term][] {
  const [level] = levelsOf(to, by);
  const best = level && guards.get(to)?.get(by)?.[level];
  return best ? [[by, level, best]] : [];
}

/** A user's guards and when their terms end: highest level first, then the newest. Leaves out blocked users. */
export function guardsOf(who: Account) {
  const near = [...(guards.get(who.uid)?.keys() ?? [])].filter((by) => !accountRelations.isEitherBlocked(who.uid, by));
  const own = near.flatMap((by) => bestOf(who.uid, by));
  const all = new Map([...before(who), ...own].map((guard) => [guard[0], guard]));
  return [...all.values()]
    .sort(([, a, { since: one }], [, b, { since: other }]) => a - b || other - one)
    .map(([uid, level, { until }]) => ({ uid, level, until }));
}
