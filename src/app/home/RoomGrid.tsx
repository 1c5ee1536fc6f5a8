/*
 * Lists the rooms as cards, keyed by `rid` so that a card keeps its element when others come or
 * go.
 */
import { observer } from "mobx-react-lite";
import { useRef } from "react";
import { ErrorData } from "../../kit/loading/ErrorData";
import { R } from "./R";
import css from "./RoomGrid.module.css";
import { RoomItemWidget, type RoomTaps } from "./RoomItemWidget";
import type { TeamRooms } from "./TeamRooms";
import { useGlide } from "./useGlide";

export const RoomGrid = observer(function RoomGrid({ rooms, ...taps }: { rooms: TeamRooms } & RoomTaps) {
  const grid = useRef<HTMLUListElement>(null);
  const { shown = [] } = rooms;
  // Stays above the early return, since React needs the same hooks in each render, also when the
  // list is empty.
  useGlide(grid, shown);
  if (!shown.length) return <ErrorData message={R.string("home_no_rooms")} />;
  return (
    <ul ref={grid} className={css.grid}>
      {shown.map((room) => (
        <li key={room.rid}>
          <RoomItemWidget room={room} {...taps} />
        </li>
      ))}
    </ul>
  );
});
