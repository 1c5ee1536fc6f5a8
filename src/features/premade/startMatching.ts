import { getManager } from "../../base/managers";
import { Session } from "../../base/session/Session";
import { Toast } from "../../kit/dialogs/Toast";
import { matchUntilPageLeft } from "./matchUntilPageLeft";

/** Searches for players of a game, "1" or "2". A user who has never told whom he wants is asked first. */
export async function startMatching(category: string, isModify = false) {
  const answer = await matchUntilPageLeft({ category, isModify });
  if (!Session.isLogined) return;
  const premade = getManager("premade");
  if (answer.is === "started") premade.openPremadeMatchingDialog({ topCategory: category, showOthersDelaySecs: answer.wait });
  else if (answer.is === "matched") getManager("room").openChatRoomScreenShow(answer.rid);
  else if (answer.is === "game.require") premade.openPremadeConditionPanel(category, "premade", { isModify });
  else Toast.show(answer.text);
}
