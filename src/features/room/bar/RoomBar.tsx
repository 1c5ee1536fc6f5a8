import { observer } from "mobx-react-lite";
import { useRef } from "react";
import { bottomBarRef } from "../../../toolkit/bottomBar";
import { useTapGuard } from "../../../toolkit/useTapGuard";
import type { ChatRoomData } from "../session/ChatRoomData";
import type { RoomBarButton } from "../session/games";
import { ControllerIconButton } from "./ControllerIconButton";
import { controlsFor } from "./controlsFor";
import css from "./RoomBar.module.css";

export const RoomBar = observer(function RoomBar({ room }: { room: ChatRoomData }) {
  const { left, right } = controlsFor(room);
  const own = useRef<HTMLDivElement>(null);
  useTapGuard(own, left, keyOf); // a tap to mute oneself must not take a seat again, or end one's part in a game
  return (
    <footer ref={bottomBarRef} className={css.bar}>
      <div ref={own} className={css.own}>
        {left.map(draw)}
      </div>
      <hr />
      {right.map(draw)}
    </footer>
  );
});

const keyOf = ({ isSwitch, label }: RoomBarButton) => (isSwitch ? "switch" : label);

/** Draws a button. The label is in its key, so that a new button does not show the running request of the old one. */
const draw = (control: RoomBarButton, index: number) => (
  <ControllerIconButton key={`${index} ${keyOf(control)}`} control={control} />
);
