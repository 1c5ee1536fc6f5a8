/*
 * Draws one person as a row by handing the data and the tap actions to a widget of the `main`
 * manager. Whether the person is followed or blocked comes from `userRelations`, not from the
 * row's own data.
 */
import { observer } from "mobx-react-lite";
import { getManager } from "../../../base/managers";
import { showError, Toast } from "../../../kit/dialogs/Toast";
import { userRelations } from "../../../link/userRelations";
import { openRoomOrProfile } from "../openRoomOrProfile";
import { R } from "../R";
import type { Stranger } from "./readStranger";

/**
 * Resolves to whether the follow succeeded: a failure is shown here and becomes false instead of a
 * rejection.
 */
const follow = (uid: number) =>
  userRelations.follow(uid).then(
    () => {
      Toast.show(R.string("followed"));
      return true;
    },
    (error) => {
      showError(error);
      return false;
    },
  );

/** A person who is nearby, or whom a search has found. */
export const StrangerRow = observer(function StrangerRow({ who }: { who: Stranger }) {
  const { uid, name, inRoom, skill } = who;
  // A skill that isn't offered counts as 0, so a tap leads to the room or to the person's page.
  const pid = skill.isOffered ? skill.pid : 0;
  if (userRelations.hasBlocked(uid)) return null;
  return getManager("main").getHomeListItemWidget({
    item: who,
    follow: userRelations.isFollowed(uid) ?? false,
    onFollowClick: () => follow(uid),
    onChatClick: () => getManager("chat").openUserChatScreen({ type: "private", targetId: uid, title: name }),
    onItemClick: () => openRoomOrProfile(uid, inRoom, { cid: pid, pid }),
    onImageClick: () => getManager("personaldata").openImageScreen(uid),
  });
});
