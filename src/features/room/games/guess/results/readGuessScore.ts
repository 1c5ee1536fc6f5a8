/*
 * Turns one untrusted ranking entry into typed fields. The score may be negative: "-2.7" becomes
 * -2, and text that is no number becomes 0.
 */
import type { GuessRank } from "../../../../../../wire/guess";
import type { UntrustedFields } from "../../../../../../wire/replies";
import { toInt, toText } from "../../../../../base/read";

export const readGuessScore = ({
  origin,
  icon,
  name,
  score,
  thumbs_up,
}: UntrustedFields<GuessRank> | Record<string, unknown>) => ({
  uid: toInt(origin),
  icon: toText(icon),
  name: toText(name),
  score: Math.trunc(Number(score)) || 0,
  thumbsUpCount: toInt(thumbs_up),
});
export type GuessScore = ReturnType<typeof readGuessScore>;
