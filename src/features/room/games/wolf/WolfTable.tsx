/*
 * Gives the room page what it needs for the werewolf game: open creates the model, View draws the
 * phase, its time and the seats from that model, and Line draws the messages. The phase, the time
 * and the light are observers of their own, so a tick or a new speaker does not render the whole
 * list of seats again.
 */
import { observer } from "mobx-react-lite";
import { Picture } from "../../../../kit/pictures/Picture";
import { SeatLight } from "../../seats/SeatLight";
import type { ChatRoomData } from "../../session/ChatRoomData";
import { phaseName, showsTime } from "./phases";
import { R } from "./R";
import { WolfGame } from "./WolfGame";
import { WolfSeat } from "./WolfSeat";
import css from "./WolfTable.module.css";

export { WolfLine as Line } from "./WolfLine";

/**
 * The model ties its listeners and reactions to life; aborting that signal ends them.
 */
export const open = (room: ChatRoomData, life: AbortSignal) => new WolfGame(room, life);

export const View = observer(function WolfTable({ model }: { model: WolfGame }) {
  return (
    <div className={css.table}>
      <Phase model={model} />
      <Time model={model} />
      <ol className={css.seats}>
        {model.room.positions.map((seat) => (
          <WolfSeat key={seat.position} model={model} seat={seat} />
        ))}
        <Light model={model} />
      </ol>
    </div>
  );
});

const Light = observer(({ model }: { model: WolfGame }) => <SeatLight position={model.speaker} />);

const Phase = observer(function Phase({ model: { game } }: { model: WolfGame }) {
  // A game in the phase gameEnd can still count as running, hence the second check before the sun
  // or moon is shown.
  return (
    <p className={css.phase}>
      {game.isRunning && game.phase !== "gameEnd" && (
        <Picture src={R.imagePath(game.isNight ? "wolf/moon.png" : "wolf/sun.png")} width={15} />
      )}
      {phaseName(game)}
    </p>
  );
});

/** The time that the phase has left. A speaker's time is shown on his seat. */
const Time = observer(function Time({ model: { room, game } }: { model: WolfGame }) {
  // A missing config counts as a counter of 0, and with 0 seconds left nothing is drawn.
  const left = showsTime(game.phase) ? room.socket.secondsUntil(room.config?.counter ?? 0) : 0;
  return left ? (
    <p className={css.time} role="timer">
      {R.string("room_seconds", left)}
    </p>
  ) : null;
});
