import { observer } from "mobx-react-lite";
import type { ChatRoomData } from "../session/ChatRoomData";
import { Flights } from "./Flights";
import { FlightView } from "./FlightView";

export const open = (room: ChatRoomData, life: AbortSignal) => new Flights(room, life);

export const View = observer(function GiftLayer({ model: { flying, room } }: { model: Flights }) {
  return flying.map((flight) => <FlightView key={flight.gift.uuid} flight={flight} room={room} />);
});
