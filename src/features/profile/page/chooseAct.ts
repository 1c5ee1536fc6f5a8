import { getManager, hasManager } from "../../../base/managers";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { RadioBottomSheet } from "../../../kit/dialogs/RadioBottomSheet";
import { Toast } from "../../../kit/dialogs/Toast";
import { relations } from "../../../link/Relations";
import { stack } from "../../../toolkit/stack";
import { R } from "../R";
import type { ImageModel } from "./ImageModel";

async function block({ uid, profile }: ImageModel) {
  const question = { title: R.string("add_to_blacklist"), text: R.string("notice_add_to_blacklist"), positive: R.string("sure") };
  if (!(await ConfirmDialog.show(question))) return;
  await relations.block(uid);
  profile.refresh();
  Toast.show(R.string("operate_completed"));
}

async function unblock({ uid }: ImageModel) {
  await relations.unblock(uid);
  Toast.show(R.string("operate_completed"));
}

/** What the user may do about somebody, behind the three dots of his page. */
export async function chooseAct(model: ImageModel) {
  const { uid, isFollowed, follow, profile } = model;
  const isBlocked = await relations.isBlocked(uid);
  const items = [
    { label: R.string("report"), run: () => stack.push("/report", { uid }) },
    { label: R.string(isFollowed ? "cancel_attention" : "attention"), run: follow.run },
    isBlocked
      ? { label: R.string("leave_the_blacklist"), run: () => unblock(model) }
      : { label: R.string("add_to_blacklist"), run: () => block(model) },
    ...(hasManager("settings", "share") ? [{ label: R.string("share"), run: () => getManager("settings").share(uid) }] : []),
  ];
  const chosen = await RadioBottomSheet.show(items, { title: `${profile.value?.name ?? ""}(${uid})` });
  await chosen?.run();
}
