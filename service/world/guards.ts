import { type Account, accounts } from "./accounts";
import { chance } from "./chance";
import { kept } from "./kept";

/** Gold, silver and brass. */
export type GuardLevel = 1 | 2 | 3;

const guards = kept<number, Map<number, GuardLevel>>("guards");

/** Somebody guards somebody else from now on. */
export const guard = (to: number, by: number, level: GuardLevel) => void guards.inner(to).set(by, level);

/** Simulated people had some before this world was first opened. */
function before({ uid, simulated, title }: Account): [number, GuardLevel][] {
  if (!simulated || !title) return [];
  const { of, int } = chance(`guards ${uid}`);
  const others = [...accounts.all.values()].filter((other) => other.simulated && other.uid !== uid);
  return Array.from({ length: title * 3 }, () => [of(others).uid, int(1, 4) as GuardLevel]);
}

/** Who guards somebody, the highest first. */
export const guardsOf = (who: Account) =>
  [...new Map([...before(who), ...(guards.get(who.uid) ?? [])])]
    .map(([uid, level]) => ({ uid, level }))
    .sort((a, b) => a.level - b.level);
