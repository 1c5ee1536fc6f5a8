/*
 * Draws one `Player` per seat and a single light that follows the game record. During "choose" and
 * "drawing" the light gets the drawer's seat, in other phases -1 instead of a seat.
 */
import { observer } from "mobx-react-lite";
import { SeatLight } from "../../../seats/SeatLight";
import type { GuessGame } from "../GuessGame";
import { Player } from "./Player";
import css from "./players.module.css";

/** All seats in one row, with a light below the drawer. */
export const GuessPlayerList = observer(function GuessPlayerList({ model }: { model: GuessGame }) {
  const { phase, current } = model.game;
  const isTurn = phase === "choose" || phase === "drawing";
  return (
    <ol className={css.players}>
      {model.room.positions.map((seat) => (
        <Player key={seat.position} model={model} seat={seat} />
      ))}
      <SeatLight position={isTurn ? current : -1} />
    </ol>
  );
});
