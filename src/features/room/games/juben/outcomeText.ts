/*
 * Builds the outcome's text from two parts, such as `juben_escape` followed by `juben_won`.
 */
import type { JubenVoteOutcome } from "./jubenApi";
import { R } from "./R";

export const outcomeText = ({ isEscape, isWon }: Pick<JubenVoteOutcome, "isEscape" | "isWon">) =>
  R.string(isEscape ? "juben_escape" : "juben_reason") + R.string(isWon ? "juben_won" : "juben_lost");
