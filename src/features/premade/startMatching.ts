import { getManager } from "../../base/managers";
import { Session } from "../../base/session/Session";
import { Toast } from "../../kit/dialogs/Toast";
import { stack } from "../../toolkit/stack";
import { stopMatch, tryMatch } from "./premadeApi";

/** Looks for players of a game, "1" or "2". Who has never said whom he looks for is asked first. */
export async function startMatching(category: string, isModify = false) {
  const { top } = stack;
  const answer = await tryMatch({ category, isModify });
  if (!Session.isLogined) return;
  if (stack.top !== top) {
    if (answer.is === "started" || answer.is === "matched") stopMatch(category); // the user did not wait: nobody would see that he is matched
    return;
  }
  const premade = getManager("premade");
  if (answer.is === "started") premade.openPremadeMatchingDialog({ topCategory: category, showOthersDelaySecs: answer.wait });
  else if (answer.is === "matched") getManager("room").openChatRoomScreenShow(answer.rid);
  else if (answer.is === "game.require") premade.openPremadeConditionPanel(category, "premade", { isModify });
  else {
    if (answer.is === "unanswered") stopMatch(category); // he may be looked for, and would not see it
    Toast.show(answer.text);
  }
}
