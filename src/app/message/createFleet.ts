/*
 * Takes the user through the conditions for founding a family, with the local checks first: login,
 * then title, then the service's answer. The answer's `type` picks a dialog, a page or a toast,
 * and an unlisted type does nothing.
 */
import { getManager } from "../../base/managers";
import { Session } from "../../base/session/Session";
import { ConfirmDialog } from "../../kit/dialogs/ConfirmDialog";
import { Toast } from "../../kit/dialogs/Toast";
import { requireLogin } from "../../kit/login/requireLogin";
import { askFleetStart } from "./messageApi";
import { R } from "./R";

const openFleetChat = (targetId: number) => getManager("chat").openUserChatScreen({ type: "group", targetId, title: "" });

/** Leads to a family of one's own, or past what is still in the way. */
export async function createFleet() {
  if (!requireLogin()) return;
  // Without a title the function ends here and sends no request.
  if (Session.title <= 0) {
    // An `_idcard` of 2 adds the second line to the question, 3 does not.
    const rest = Session.getInt("_idcard") < 3 ? `\n${R.string("fleet_needs_identity_too")}` : ""; // said before he pays
    const wants = await ConfirmDialog.show({ text: R.string("fleet_needs_title") + rest, positive: R.string("fleet_get_title") });
    if (wants) getManager("vip").show({ initialTab: 2 });
    return;
  }
  const { type, groupId } = await askFleetStart();
  if (type === "no_id") {
    const question = { text: R.string("fleet_needs_identity"), positive: R.string("fleet_check_identity") };
    if (await ConfirmDialog.show(question)) getManager("settings").openIdAuth();
  } else if (type === "title_ok" && groupId <= 0) getManager("fleet").openFleetCreateScreen();
  else if (type === "title_ok" || type === "normal") {
    // A family exists here: `title_ok` with group 12 shows `fleet_is_yours` and opens chat 12,
    // while `normal` shows `fleet_is_joined`.
    Toast.show(R.string(type === "normal" ? "fleet_is_joined" : "fleet_is_yours"));
    openFleetChat(groupId);
  } else if (type === "title_timeout") Toast.show(R.string("fleet_title_ended"));
  else if (type === "no_title") Toast.show(R.string("fleet_no_title"));
}
