import { observer } from "mobx-react-lite";
import { NumText } from "../../../kit/marks/NumText";
import type { ChatRoomData } from "../session/ChatRoomData";
import css from "./MicCounter.module.css";

interface Props {
  room: ChatRoomData;
  /** When the time is over, in seconds of the service's clock. */
  end: number;
}

/** The seconds that a user still has his seat. */
export const MicCounter = observer(function MicCounter({ room, end }: Props) {
  const left = room.socket.secondsUntil(end);
  return left ? (
    <span className={css.counter} role="timer">
      <NumText>{left}S</NumText>
    </span>
  ) : null;
});
