import { observer } from "mobx-react-lite";
import type { ChatRoomData } from "../session/ChatRoomData";
import { readRoomSeat } from "../session/records";
import { UserIcon } from "./UserIcon";

/** The host above the seats: on the first seat, or on a separate place in rooms with eight seats. */
export const HostSeat = observer(function HostSeat({ room }: { room: ChatRoomData }) {
  const { isEightPosition, creator, positions } = room;
  const seat = isEightPosition ? readRoomSeat({ ...creator, position: -1 }) : positions[0];
  return seat && <UserIcon room={room} seat={seat} size={66} />;
});
