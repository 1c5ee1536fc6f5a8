import { getManager, hasManager } from "../../base/managers";
import { Util } from "../../base/phone/Util";
import { RadioBottomSheet } from "../../kit/dialogs/RadioBottomSheet";
import { AsyncAction } from "../../kit/loading/AsyncAction";
import { createFleet } from "./createFleet";
import { R } from "./R";

/** The actions of the add button in the header. */
export const addMenuItems = () =>
  [
    {
      label: R.string("start_group_chat"),
      offered: hasManager("group"),
      open: () => getManager("group").openGroupCreateScreen({ groupId: 0, uid: 0 }),
    },
    { label: R.string("create_family"), offered: hasManager("fleet") && !Util.isAndroidVerify, open: createFleet },
    {
      label: R.string("my_room"),
      offered: hasManager("room", "openInitOperateDisplay") && !Util.isAndroidVerify,
      open: () => getManager("room").openInitOperateDisplay(),
    },
    {
      label: R.string("add_friend"),
      offered: hasManager("chat", "openFriendAddScreen"),
      open: () => getManager("chat").openFriendAddScreen(),
    },
  ].filter(({ offered }) => offered);

export async function openAddMenu() {
  const chosen = await RadioBottomSheet.show(addMenuItems, { title: R.string("choose_operate") });
  if (chosen) await new AsyncAction(chosen.open).run();
}
