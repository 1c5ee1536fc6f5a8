/*
 * Draws the bar at the foot of another person's page: one button that depends on the relation and
 * one that opens the chat. `sharedRoom` decides between joining and following, and the model
 * carries out the taps.
 */
import { observer } from "mobx-react-lite";
import { Picture } from "../../../kit/pictures/Picture";
import { bottomBarRef } from "../../../toolkit/bottomBar";
import { R } from "../R";
import css from "./ProfileFooter.module.css";
import type { ProfilePageModel } from "./ProfilePageModel";

/** If a followed person is in a room, "join" replaces "unfollow", which is then only in the menu. */
export const ProfileFooter = observer(function ProfileFooter({ model }: { model: ProfilePageModel }) {
  // While `isFollowed` is undefined the follow button is disabled, because `follow` negates the
  // value and would take unknown for not followed.
  const { isFollowed, sharedRoom, follow } = model;
  return (
    <footer ref={bottomBarRef} className={css.foot}>
      {sharedRoom > 0 ? (
        <button key="room" type="button" onClick={() => model.openRoom(sharedRoom)}>
          <Picture src={R.imagePath("living.svg")} width={22} height={17} />
          {R.string("bad_room")}
        </button>
      ) : (
        <button type="button" aria-busy={follow.busy} disabled={isFollowed === undefined} onClick={follow.run}>
          <Picture src={R.imagePath(isFollowed ? "ic_followed.png" : "ic_unfollow.png")} />
          {R.string(isFollowed ? "attentioned" : "attention")}
        </button>
      )}
      <button type="button" onClick={model.chat}>
        <Picture src={R.imagePath("ic_chat.png")} />
        {R.string("chat")}
      </button>
    </footer>
  );
});
