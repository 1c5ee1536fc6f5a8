import { observer } from "mobx-react-lite";
import { getManager } from "../../../base/managers";
import { Session } from "../../../base/Session";
import { Util } from "../../../base/System";
import { showError } from "../../../kit/Toast";
import { relations } from "../../../link/Relations";
import type { Stranger } from "./nearbyApi";

/** To his room, to what he offers, or to his page. */
function open({ uid, inRoom, pid }: Stranger) {
  if (inRoom > 0) return getManager("room").openChatRoomScreenShow(inRoom);
  const profile = getManager("personaldata");
  if (pid > 0 && !Util.unverifiedSkill(pid)) return profile.openSkillScreen({ uid, pid, fromUid: Session.uid, id: 0 });
  return profile.openImageScreen(uid);
}

const follow = (uid: number) =>
  relations.follow(uid).then(
    () => true,
    (error) => {
      showError(error);
      return false;
    },
  );

export const StrangerRow = observer(function StrangerRow({ who }: { who: Stranger }) {
  const { uid, name, item } = who;
  return getManager("main").getHomeListItemWidget({
    item,
    follow: relations.isFollowed(uid) ?? false,
    onFollowClick: () => follow(uid),
    onChatClick: () => getManager("chat").openUserChatScreen({ type: "private", targetId: uid, title: name }),
    onItemClick: () => open(who),
    onImageClick: () => getManager("personaldata").openImageScreen(uid),
  });
});
