import type { UnderOutcome, UnderSide } from "../../../../wire/under";

/** Who was voted for by whom, by their seats, in the order of the first votes. */
export type UnderVotes = [target: number, voters: number[]][];

export interface UnderVoteOutcome {
  type: UnderOutcome;
  /** Whom it concerns. */
  seats: number[];
}

/** `again`: there were equals already in this round. */
export function countUnderVotes(votes: UnderVotes, again: boolean): UnderVoteOutcome {
  const most = Math.max(0, ...votes.map(([, voters]) => voters.length));
  if (!most) return { type: "none", seats: [] };
  const seats = votes.filter(([, voters]) => voters.length === most).map(([target]) => target);
  if (seats.length === 1) return { type: "loser", seats };
  return { type: again ? "drop" : "pk", seats: seats.sort((a, b) => a - b) };
}

/** Which side has won, if one has. The undercover ones hide among others, and win once they no longer have to. */
export function underWinner(living: number, unders: number): UnderSide | undefined {
  if (!unders) return "populace";
  return unders * 2 >= living ? "under" : undefined;
}
