import type { UnderOutcome, UnderSide } from "../../../../wire/under";

/** The voters of each target, by their seats, in the order of the first votes. */
export type UnderVotes = [target: number, voters: number[]][];

export interface UnderVoteOutcome {
  type: UnderOutcome;
  /** The seats with the most votes; none without votes. */
  seats: number[];
}

/** The outcome of a vote. `again`: there was already a tie in this round. */
export function countUnderVotes(votes: UnderVotes, again: boolean): UnderVoteOutcome {
  const maxVotes = Math.max(0, ...votes.map(([, voters]) => voters.length));
  if (!maxVotes) return { type: "none", seats: [] };
  const seats = votes.filter(([, voters]) => voters.length === maxVotes).map(([target]) => target);
  if (seats.length === 1) return { type: "loser", seats };
  return { type: again ? "drop" : "pk", seats: seats.sort((a, b) => a - b) };
}

/** The side that has won, if any. The undercover side wins once it is half of those who still play. */
export function underWinner(living: number, unders: number): UnderSide | undefined {
  if (!unders) return "populace";
  return unders * 2 >= living ? "under" : undefined;
}
