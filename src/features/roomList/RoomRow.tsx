/*
 * Draws one room of a list as a button that opens it. The picture carries the optional extras,
 * such as a frame, a lock and a prefix, while tag, name and the facts from RoomInfo stand beside
 * it.
 */
import { getManager } from "../../base/managers";
import { imageUrl } from "../../base/media/imageUrl";
import { appNavigatorObserver } from "../../base/reports/appNavigatorObserver";
import { Avatar } from "../../kit/people/Avatar";
import { CachedNetworkImage } from "../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../kit/pictures/Picture";
import { R } from "./R";
import { RoomInfo } from "./RoomInfo";
import css from "./RoomRow.module.css";
import type { RoomItem } from "./roomListApi";

/**
 * The whole list item goes along with the room's id, so the room manager has its data at hand. The
 * visit is then reported under the origin "Hot", whichever tab the row is in.
 */
function enter(room: RoomItem) {
  const { rid } = room;
  getManager("room").openChatRoomScreenShow(rid, room);
  appNavigatorObserver.trackRoomOrigin("Hot", { vid: rid });
}

/**
 * The parts are spans because HTML allows only phrasing content in a button. Frame, lock, prefix
 * and tag are drawn only if the room has them; the frame is 84 wide against the avatar's 60.
 */
export const RoomRow = ({ room }: { room: RoomItem }) => (
  <button type="button" className={css.row} onClick={() => enter(room)}>
    <span className={css.icon}>
      <Avatar icon={room.icon} size={60} />
      {room.effect && (
        <span className={css.frame}>
          <CachedNetworkImage imageUrl={imageUrl(`static/head/${room.effect}.png`)} width={84} height={84} />
        </span>
      )}
      {room.hasPassword && (
        <span className={css.lock}>
          <Picture src={R.imagePath("room_password.png")} width={12} alt={R.string("has_password")} />
        </span>
      )}
      {room.prefix && <span className={css.prefix}>{room.prefix}</span>}
    </span>
    <span className={css.facts}>
      <span className={css.name}>
        {room.tag && <em style={{ background: room.color }}>{room.tag}</em>}
        <b>{room.name}</b>
      </span>
      <span className={css.info}>
        <RoomInfo room={room} />
      </span>
    </span>
  </button>
);
