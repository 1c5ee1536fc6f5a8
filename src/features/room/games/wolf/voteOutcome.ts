import { toEntries, toList } from "../../../../base/read";
import { R } from "./R";

/** The outcome of a vote: who is out, by seat numbers, or why nobody is, as far as the votes tell. */
export function voteOutcome(votes: unknown, out: readonly number[]): string {
  if (out.length) return R.string("room_num_player_out", out.join(","));
  const rows = toEntries(votes).map(([uid, voters]) => ({ uid, count: toList(voters).length }));
  const counts = rows.flatMap(({ uid, count }) => (uid === "-1" || !count ? [] : count));
  if (rows.length && !counts.length) return R.string("room_nobody_voted");
  const max = Math.max(...counts);
  return counts.filter((count) => count === max).length > 1 ? R.string("room_votes_are_equal") : "";
}
