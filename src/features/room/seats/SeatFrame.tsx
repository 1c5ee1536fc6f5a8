import { observer } from "mobx-react-lite";
import { isGoddessSeat } from "../../../../wire/room";
import { storageUrl } from "../../../base/media/imageUrl";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../../kit/pictures/Picture";
import type { ChatRoomData } from "../session/ChatRoomData";
import type { SeatFields } from "../session/records";
import { crownLevelOf } from "./love";
import { R } from "./R";
import css from "./SeatFrame.module.css";

/** The frame of a user's picture: a crown for the most gifts in a couples' evening, or a frame of his own. */
export const SeatFrame = observer(function SeatFrame({ room, seat }: { room: ChatRoomData; seat: SeatFields }) {
  const level = crownLevelOf(room, seat);
  if (level) {
    const who = isGoddessSeat(seat.position) ? "girl" : "boy";
    return (
      <span className={css.head} data-worn data-who={who}>
        <Picture src={R.imagePath(`head_${who}${level}.png`)} />
      </span>
    );
  }
  if (!seat.frame || (room.config?.types === "radio-defend" && seat.position !== 0)) return null;
  return (
    <span className={css.frame} data-worn>
      <CachedNetworkImage imageUrl={storageUrl(`static/effect/${seat.frame}.png`)} width="100%" height="100%" />
    </span>
  );
});
