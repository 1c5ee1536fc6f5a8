/*
 * Lets the user choose a help account from a sheet and opens a private chat with it.
 */
import { houseAccounts } from "../../../wire/houseAccounts";
import { getManager } from "../../base/managers";
import { Util } from "../../base/phone/Util";
import { Session } from "../../base/session/Session";
import { RadioBottomSheet } from "../../kit/dialogs/RadioBottomSheet";
import { R } from "./R";

/** The help accounts to which this user may write. */
function serviceAccounts() {
  // A `vipNew` of 10 gets this single account, a 9 gets the two below. The sheet is shown even for
  // one choice.
  if (Session.vipNew >= 10 && !Util.isVerify) return [{ label: R.string("vip_service"), uid: houseAccounts.vipService }];
  return [
    { label: R.string("advisory_service"), uid: houseAccounts.adviser },
    { label: R.string("suggestion_service"), uid: houseAccounts.suggestions },
  ];
}

export async function openCustomerService() {
  const chosen = await RadioBottomSheet.show(serviceAccounts(), { title: R.string("options") });
  // Without a choice no chat opens. The chosen label becomes the chat's title.
  if (chosen) await getManager("chat").openUserChatScreen({ type: "private", targetId: chosen.uid, title: chosen.label });
}
