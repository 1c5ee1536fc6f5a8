import { toEntries, toInt, toList } from "../../../../../base/read";
import type { PlayerSnapshot } from "../people";

/** Reads who voted for whom, in the order in which it was sent. Votes for nobody have no target. */
export function readVotes(votes: unknown, people: readonly PlayerSnapshot[]) {
  const find = (uid: unknown) => people.find((person) => person.uid === toInt(uid));
  return toEntries(votes).flatMap(([uid, by]) => {
    const voters = toList(by).flatMap((voter) => find(voter) ?? []);
    const target = find(uid);
    return voters.length && (target || uid === "-1") ? { target, voters } : [];
  });
}
export type VoteRow = ReturnType<typeof readVotes>[number];
