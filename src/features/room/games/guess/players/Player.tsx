/*
 * Draws one seat of the guess game from two sources: the seat itself and the game fields that
 * `readGuessPlayer` finds on it. The bubble above comes from `bubbleOf`, while `Over` lays the
 * countdown and the score on the picture. Both components are observers, so the countdown can
 * redraw without the rest of the seat.
 */
import { observer } from "mobx-react-lite";
import { NumText } from "../../../../../kit/marks/NumText";
import { seatCaption } from "../../../seats/seatCaption";
import { UserIcon } from "../../../seats/UserIcon";
import { PackageAtMic } from "../../../seats/UserListNormal";
import type { RoomPosition } from "../../../session/records";
import type { GuessGame } from "../GuessGame";
import { R } from "../R";
import { readGuessPlayer } from "../records";
import { bubbleOf } from "./bubbleOf";
import css from "./players.module.css";
import { TopIndicator } from "./TopIndicator";

interface Props {
  model: GuessGame;
  seat: RoomPosition;
}

/** A seat and its player, also when he has left it during the game. */
export const Player = observer(function Player({ model, seat }: Props) {
  const { room, game } = model;
  // `uid` falls back to the player who left. With `seat.uid` 0 and `gu_origin` 7 it is 7, so the
  // seat keeps its name and is marked as away; with both 0 it shows the seat's caption.
  const player = readGuessPlayer(seat);
  const { uid, role, plays, score } = player;
  // The bubble itself is hidden from screen readers, so its text is handed on in `told` as well.
  const top = bubbleOf(game.phase, player);
  return (
    <li className={css.player}>
      <TopIndicator {...top} />
      <UserIcon
        room={room}
        seat={{ ...seat, uid }}
        size={40}
        hasTurn={role === "drawer" && game.phase !== "result"}
        isAway={uid > 0 && !seat.uid}
        over={<Over model={model} seat={seat} />}
        told={[
          top.text,
          top.look === "right" && R.string("room_guessed"),
          model.isRunning && plays && R.string("room_few_score", score),
        ]}
        onTap={() => model.tap(seat)}
      >
        <span className={css.name}>{uid ? seat.name : seatCaption(room, seat)}</span>
      </UserIcon>
      <PackageAtMic room={room} seat={seat} />
    </li>
  );
});

/** The player's points, and the time that he has left. */
const Over = observer(function Over({ model, seat }: Props) {
  const { room, isRunning } = model;
  const { plays, score } = readGuessPlayer(seat);
  // The countdown vanishes at 0, and it does not depend on `plays` or on a running game as the
  // score does.
  const left = room.socket.secondsUntil(seat.counter);
  return (
    <>
      {left > 0 && (
        <span className={css.counter} role="timer">
          <b>{left}s</b>
        </span>
      )}
      {isRunning && plays && (
        <span className={css.score}>
          <NumText>{score}</NumText>
        </span>
      )}
    </>
  );
});
