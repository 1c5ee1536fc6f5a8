import { Session } from "../../base/session/Session";
import { abortIfLeft } from "../../toolkit/abortIfLeft";
import { stopMatch, tryMatch } from "./premadeApi";

/** Looks for players, as `tryMatch` does. Who has gone on by then would not see that he is matched: he is looked for no more. */
export async function matchUnlessLeft(search: Parameters<typeof tryMatch>[0]) {
  let isSeen = false;
  try {
    const answer = await abortIfLeft(tryMatch(search));
    isSeen = answer.is !== "unanswered"; // he may be looked for all the same
    return answer;
  } finally {
    if (!isSeen && Session.isLogined) stopMatch(search.category);
  }
}
