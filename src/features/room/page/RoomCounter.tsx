/*
 * Shows the time left until the moment in the room's config, and otherwise the text given as its
 * child, or nothing if there is none.
 */
import { observer } from "mobx-react-lite";
import { formatTimeClock } from "../../../base/words/times";
import { NumText } from "../../../kit/marks/NumText";
import type { ChatRoomData } from "../session/ChatRoomData";
import css from "./HostArea.module.css";

interface Props {
  room: ChatRoomData;
  /** Shown while no countdown runs. */
  children?: string;
}

/** The room's countdown, which a manager starts for all visitors. */
export const RoomCounter = observer(function RoomCounter({ room, children }: Props) {
  const { counter = 0, types } = room.config ?? {};
  const left = room.socket.secondsUntil(counter);
  // With 0 seconds left the countdown counts as over, so the child appears instead of a clock that
  // stands at zero.
  if (!left) return children ? <p className={css.name}>{children}</p> : null;
  return (
    <p className={css.counter} data-filled={types === "cp-love"} role="timer">
      <NumText>{formatTimeClock(left)}</NumText>
    </p>
  );
});
