/*
 * Reads a ranking entry into typed fields, dropping the fraction of the score: 3.9 gives 3, and a
 * missing score gives 0.
 */
import type { GuessRank } from "../../../../../../wire/guess";
import type { Fields } from "../../../../../../wire/replies";
import { toInt, toText } from "../../../../../base/read";

export const readRank = ({ origin, icon, name, score, thumbs_up }: Fields<GuessRank> | Record<string, unknown>) => ({
  uid: toInt(origin),
  icon: toText(icon),
  name: toText(name),
  score: Math.trunc(Number(score)) || 0,
  thumbsUpCount: toInt(thumbs_up),
});
export type Rank = ReturnType<typeof readRank>;
