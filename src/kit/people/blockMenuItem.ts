import { userRelations } from "../../link/userRelations";
import { abortIfLeft } from "../../toolkit/abortIfLeft";
import { ConfirmDialog } from "../dialogs/ConfirmDialog";
import { Toast } from "../dialogs/Toast";
import { R } from "./R";

/** The menu item that blocks a user, after a confirmation, or unblocks him. */
export async function blockMenuItem(uid: number, onBlocked = () => {}) {
  if (await abortIfLeft(userRelations.isBlocked(uid))) {
    const unblock = async () => {
      await userRelations.unblock(uid);
      Toast.show(R.string("operate_completed"));
    };
    return { label: R.string("leave_the_blacklist"), run: unblock };
  }
  const title = R.string("add_to_blacklist");
  const block = async () => {
    const text = R.string("notice_add_to_blacklist");
    const question = { title, text, positive: R.string("sure"), negative: R.string("cancel") };
    if (!(await ConfirmDialog.show(question))) return;
    await userRelations.block(uid);
    onBlocked();
    Toast.show(R.string("operate_completed"));
  };
  return { label: title, run: block };
}
