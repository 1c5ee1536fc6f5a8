import { observer } from "mobx-react-lite";
import { type ReactNode, useRef } from "react";
import { useAsyncAction } from "../../../kit/loading/useAsyncAction";
import { Avatar } from "../../../kit/people/Avatar";
import { Picture } from "../../../kit/pictures/Picture";
import { useTapGuard } from "../../../toolkit/useTapGuard";
import { EmoteAtMic } from "../emotes/EmoteAtMic";
import { handleSeatTap } from "../seatMenu/handleSeatTap";
import type { ChatRoomData } from "../session/ChatRoomData";
import type { SeatFields } from "../session/records";
import { freeSeatIcon } from "./freeSeatIcon";
import { seatPictureRef } from "./getPointByUid";
import { MicCounter } from "./MicCounter";
import { R } from "./R";
import { SeatFrame } from "./SeatFrame";
import { SpeakingText } from "./SpeakingText";
import { type AriaParts, seatAriaLabel } from "./seatCaption";
import css from "./UserIcon.module.css";

interface Props {
  room: ChatRoomData;
  seat: SeatFields;
  size?: number;
  /** Whether it is this player's turn in a game. Draws the ring of the light around his picture. */
  hasTurn?: boolean;
  /** Whether the player has left the seat, which a game keeps for him. */
  isAway?: boolean;
  /** Drawn on the picture, in place of the seat's countdown. */
  over?: ReactNode;
  /** `over` and other marks as text for screen readers. Leave out seconds, which would be read again and again. */
  told?: AriaParts;
  /** Replaces the seat's menu. */
  onTap?(seat: SeatFields): unknown;
  /** Drawn below the picture. */
  children?: ReactNode;
}

/** A seat with all that belongs on its picture. A tap offers what the user may do with it. */
export const UserIcon = observer(function UserIcon({
  room,
  seat,
  size = 60,
  hasTurn,
  isAway,
  over,
  told,
  onTap,
  children,
}: Props) {
  const { uid, position, icon, forbidden } = seat;
  const tap = useAsyncAction();
  const button = useRef<HTMLButtonElement>(null);
  useTapGuard(button, [uid], Number); // a tap on a user who has just left must not take his seat
  const speaks = uid > 0 && room.voice.speakers.has(uid);
  return (
    <>
      <button
        ref={button}
        type="button"
        className={css.seat}
        aria-label={seatAriaLabel(room, seat, isAway, told)}
        aria-busy={tap.busy}
        data-turn={hasTurn}
        data-speaks={speaks}
        onClick={() => tap.run(() => (onTap ? onTap(seat) : handleSeatTap(room, seat)))}
      >
        <span ref={seatPictureRef(position)} className={css.icon} style={{ width: size, height: size }}>
          {uid > 0 ? (
            <Avatar icon={icon} size={size} />
          ) : (
            <span className={css.empty}>
              <Picture src={R.imagePath(freeSeatIcon(room, seat))} width={size * 0.42} />
            </span>
          )}
          {isAway && <span className={css.away}>{R.string("room_offline")}</span>}
          <SeatFrame room={room} seat={seat} />
          {over ?? <MicCounter room={room} end={seat.counter} />}
          {forbidden && (
            <span className={css.silent}>
              <Picture src={R.imagePath("close_mic.svg")} width={13} />
            </span>
          )}
          {uid > 0 && <EmoteAtMic key={uid} room={room} uid={uid} />}
        </span>
        {children}
      </button>
      {speaks && <SpeakingText />}
    </>
  );
});
