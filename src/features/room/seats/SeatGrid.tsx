import { observer } from "mobx-react-lite";
import { Avatar } from "../../../kit/Avatar";
import { R } from "../R";
import { roomApi } from "../roomApi";
import type { ChatRoomData } from "../session/ChatRoomData";
import type { RoomPosition } from "../session/records";
import css from "./SeatGrid.module.css";

interface Props {
  room: ChatRoomData;
}

export const SeatGrid = observer(function SeatGrid({ room }: Props) {
  return (
    <ol className={css.seats}>
      {room.positions.map((seat) => (
        <Seat key={seat.position} seat={seat} room={room} />
      ))}
    </ol>
  );
});

const Seat = observer(function Seat({ seat, room }: Props & { seat: RoomPosition }) {
  return (
    <li data-speaks={room.voice.speakers.has(seat.uid)}>
      <button type="button" aria-label={R.string("room_seat", seat.position)} onClick={() => tapSeat(room, seat)}>
        {seat.uid ? <Avatar icon={seat.icon} size={56} /> : <i />}
        <span>{seat.name || seat.position}</span>
      </button>
    </li>
  );
});

async function tapSeat({ rid, position: mine }: ChatRoomData, { uid, position }: RoomPosition) {
  if (mine?.position === position) await roomApi.leavelMic(rid);
  else if (!uid) await roomApi.joinMic(rid, position);
}
