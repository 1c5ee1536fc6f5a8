import { Session } from "../../base/Session";
import { Toast } from "../../kit/Toast";
import { stack } from "../../toolkit/stack";
import { stopMatch, tryMatch } from "./premadeApi";

/** Looks for players of a game, "1" or "2". Who has never said whom he looks for is asked first. */
export async function startMatching(category: string, isModify = false) {
  const { top } = stack;
  const answer = await tryMatch({ category, isModify });
  if (!Session.isLogined) return;
  if (stack.top !== top) {
    if (answer.is === "started") stopMatch(category); // the user did not wait: nobody would see that he is matched
    return;
  }
  if (answer.is === "started") stack.push("/matching", { category });
  else if (answer.is === "game.require") stack.push("/matchConditions", { category, isModify });
  else Toast.show(answer.text);
}
