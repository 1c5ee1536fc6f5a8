import { observer } from "mobx-react-lite";
import { bottomBarRef } from "../../../toolkit/bottomBar";
import type { ChatRoomData } from "../session/ChatRoomData";
import type { RoomBarButton } from "../session/games";
import { ControllerIconButton } from "./ControllerIconButton";
import { controlsFor } from "./controlsFor";
import css from "./RoomBar.module.css";

export const RoomBar = observer(function RoomBar({ room }: { room: ChatRoomData }) {
  const { left, right } = controlsFor(room);
  return (
    <footer ref={bottomBarRef} className={css.bar}>
      {left.map(draw)}
      <hr />
      {right.map(draw)}
    </footer>
  );
});

/** Draws a button. The label is in its key, so that a new button does not show the running request of the old one. */
const draw = (control: RoomBarButton, index: number) => (
  <ControllerIconButton key={`${index} ${control.isSwitch ? "switch" : control.label}`} control={control} />
);
