/*
 * Puts the undercover game on the room's page: `open` creates the `UnderGame` for the life it is
 * given, and `View` draws the bar and a seat for each position of the room.
 */
import { observer } from "mobx-react-lite";
import { SeatLight } from "../../seats/SeatLight";
import type { ChatRoomData } from "../../session/ChatRoomData";
import { TopBar } from "./TopBar";
import { UnderGame } from "./UnderGame";
import { UnderSeat } from "./UnderSeat";
import css from "./UnderTable.module.css";

export const open = (room: ChatRoomData, life: AbortSignal) => new UnderGame(room, life);

export const View = observer(function UnderTable({ model }: { model: UnderGame }) {
  // Only in "desc" does `current` light a seat. In other phases the light gets -1, which is no
  // position.
  const { phase, current } = model.game;
  return (
    <>
      <TopBar model={model} />
      <ol className={css.seats}>
        {model.room.positions.map((seat) => (
          <UnderSeat key={seat.position} model={model} seat={seat} />
        ))}
        <SeatLight position={phase === "desc" ? current : -1} />
      </ol>
    </>
  );
});
