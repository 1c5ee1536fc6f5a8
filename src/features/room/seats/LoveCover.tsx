import { observer } from "mobx-react-lite";
import { isGoddessSeat } from "../../../../wire/room";
import type { ChatRoomData } from "../session/ChatRoomData";
import type { SeatFields } from "../session/records";
import css from "./LoveCover.module.css";
import { loveMark } from "./love";
import { R } from "./R";
import { sendLoveChoice } from "./sendLoveChoice";

/** Over a seat, while couples choose: its guest's choice, and the button to choose or reveal. */
export const LoveCover = observer(function LoveCover({ room, seat }: { room: ChatRoomData; seat: SeatFields }) {
  const mark = loveMark(room, seat);
  if (!mark) return null;
  const { shows, tap } = mark;
  const { position } = seat;
  const texts = { chosen: R.string("room_has_choosed"), unchosen: R.string("room_un_choose"), secret: "?", dimmed: "" };
  const isTarget = typeof shows === "number";
  return (
    <button
      type="button"
      className={css.cover}
      data-shows={isTarget ? "target" : shows}
      disabled={!tap || tap === "nothing"}
      data-through={!tap}
      aria-label={tap === "reveal" ? R.string("room_reveal", position) : R.string("room_choose", position)}
      onClick={() => sendLoveChoice(room, seat, tap)}
    >
      {isTarget ? <i data-goddess={isGoddessSeat(shows)}>{shows}</i> : texts[shows]}
    </button>
  );
});
