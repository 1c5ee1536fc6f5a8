import { getManager } from "../../base/managers";
import { DataRepository } from "../../base/session/DataRepository";
import { Session } from "../../base/session/Session";
import { ConfirmDialog } from "../../kit/dialogs/ConfirmDialog";
import { Toast } from "../../kit/dialogs/Toast";
import { ensureLogin } from "../../kit/login/ensureLogin";
import { abortIfLeft } from "../../toolkit/abortIfLeft";
import { loadFamilyEligibility } from "./messageApi";
import { R } from "./R";

const openFleetChat = (targetId: number) => getManager("chat").openUserChatScreen({ type: "group", targetId, title: "" });

async function offerTitle() {
  // mentions the identity check as well, so that nobody buys a title and only then learns of it
  const rest = Session.getInt("_idcard") < 3 ? `\n${R.string("fleet_needs_identity_too")}` : "";
  const wants = await ConfirmDialog.show({ text: R.string("fleet_needs_title") + rest, positive: R.string("fleet_get_title") });
  if (wants) getManager("vip").show({ initialTab: 2 });
}

async function offerIdentity() {
  const question = { text: R.string("fleet_needs_identity"), positive: R.string("fleet_check_identity") };
  if (await ConfirmDialog.show(question)) getManager("settings").openIdAuth();
}

/** Opens the form for a new family, or leads to what the user still needs for one. */
export async function openFamilyForm() {
  if (!ensureLogin()) return;
  // reloads the title, which the user may have got since the start
  if (Session.title <= 0) await abortIfLeft(DataRepository.load("idcard"));
  if (Session.title <= 0) return offerTitle();
  const { type, groupId } = await abortIfLeft(loadFamilyEligibility());
  switch (type) {
    case "no_id":
      return offerIdentity();
    case "no_title":
      return Toast.show(R.string("fleet_no_title"));
    case "title_timeout":
      return Toast.show(R.string("fleet_title_ended"));
    case "title_ok":
      if (groupId <= 0) return void getManager("fleet").openFleetCreateScreen();
      Toast.show(R.string("fleet_is_yours"));
      return void openFleetChat(groupId);
    case "normal":
      Toast.show(R.string("fleet_is_joined"));
      return void openFleetChat(groupId);
  }
}
