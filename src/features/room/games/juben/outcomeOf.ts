/*
 * Joins the text for the side with the one for won or lost.
 */
import type { Outcome } from "./jubenApi";
import { R } from "./R";

export const outcomeOf = ({ isEscape, isWon }: Pick<Outcome, "isEscape" | "isWon">) =>
  R.string(isEscape ? "juben_escape" : "juben_reason") + R.string(isWon ? "juben_won" : "juben_lost");
