import { Session } from "../../base/session/Session";
import { abortIfLeft } from "../../toolkit/abortIfLeft";
import { stopMatch, tryMatch } from "./premadeApi";

/** Searches for players, as `tryMatch` does. Stops if the user leaves, as he would not see a match. */
export async function matchUntilPageLeft(search: Parameters<typeof tryMatch>[0]) {
  let isSeen = false;
  try {
    const answer = await abortIfLeft(tryMatch(search));
    isSeen = answer.is !== "unanswered"; // without a response the search may have started all the same
    return answer;
  } finally {
    if (!isSeen && Session.isLogined) stopMatch(search.category);
  }
}
