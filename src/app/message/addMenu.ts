/*
 * Builds the menu of the add button and runs the chosen action. The entries for a family and the
 * user's room become `false` while `Util.isAndroidVerify` holds, and the filter drops them.
 */
import { getManager } from "../../base/managers";
import { Util } from "../../base/phone/Util";
import { RadioBottomSheet } from "../../kit/dialogs/RadioBottomSheet";
import { AsyncAction } from "../../kit/loading/AsyncAction";
import { openFamilyForm } from "./openFamilyForm";
import { R } from "./R";

/** The actions of the add button in the header. */
export const headerMenuItems = () =>
  [
    { label: R.string("start_group_chat"), open: () => getManager("group").openGroupCreateScreen({ groupId: 0, uid: 0 }) },
    !Util.isAndroidVerify && { label: R.string("create_family"), open: openFamilyForm },
    !Util.isAndroidVerify && { label: R.string("my_room"), open: () => getManager("room").openInitOperateDisplay() },
    { label: R.string("add_friend"), open: () => getManager("chat").openFriendAddScreen() },
  ].filter((item) => !!item);

/**
 * Resolves after the chosen action has run, or at once if nothing was chosen, so the caller can
 * reload its list afterwards.
 */
export async function openAddMenu() {
  const chosen = await RadioBottomSheet.show(headerMenuItems, { title: R.string("choose_operate") });
  if (chosen) await new AsyncAction(chosen.open).run();
}
