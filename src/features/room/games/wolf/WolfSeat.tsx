/*
 * Draws one seat of the table with its player, dimmed when he is dead. WolfSeat works out whose
 * icon to show, which role the user may know and whether the seat speaks; Over lays the marks and
 * the seconds on top. Both ask the model's roleOf for the role and never take it from the seat
 * themselves, as that would reveal secret roles.
 */
import { observer } from "mobx-react-lite";
import { handleSeatTap } from "../../seatMenu/handleSeatTap";
import { SeatName } from "../../seats/SeatName";
import { UserIcon } from "../../seats/UserIcon";
import { PackageAtMic } from "../../seats/UserListNormal";
import type { RoomPosition } from "../../session/records";
import { PlayerStamp } from "./dialogs/PlayerFace";
import { R } from "./R";
import { readWolfPlayer } from "./records";
import { roleFacts } from "./roles";
import type { WolfGame } from "./WolfGame";
import css from "./WolfSeat.module.css";

interface Props {
  model: WolfGame;
  seat: RoomPosition;
}

/** A seat and its player, also when he has left it during the game. */
export const WolfSeat = observer(function WolfSeat({ model, seat }: Props) {
  const { room } = model;
  const { origin, isDead } = readWolfPlayer(seat);
  // A player who left has no uid on the seat, but origin still names him: with uid 0 and origin 57
  // the icon shows 57, and isAway is true while he lives.
  const uid = seat.uid || origin;
  const role = model.roleOf(seat);
  const speaks = model.speaker === seat.position;
  return (
    <li className={css.cell} data-dim={isDead}>
      <UserIcon
        room={room}
        seat={{ ...seat, uid }}
        hasTurn={speaks}
        isAway={!seat.uid && origin > 0 && !isDead}
        over={<Over model={model} seat={seat} />}
        told={[isDead && R.string("room_death"), speaks && R.string("room_speaks"), role !== "none" && roleFacts[role].name]}
        onTap={() => handleSeatTap(room, seat)}
      >
        <span className={css.name}>{uid > 0 && <SeatName position={seat.position} name={seat.name} />}</span>
      </UserIcon>
      {seat.position > 0 && <PackageAtMic room={room} seat={seat} isLeft />}
    </li>
  );
});

const Over = observer(function Over({ model, seat }: Props) {
  const { isDead } = readWolfPlayer(seat);
  const role = model.roleOf(seat);
  // Read here and not in WolfSeat, so that a change of the seconds re-renders just this overlay.
  // The model's speaker adds a second to the counter, so the badge can vanish before the
  // highlight.
  const left = model.room.socket.secondsUntil(seat.counter);
  return (
    <>
      {isDead && <PlayerStamp>{R.string("room_death")}</PlayerStamp>}
      {role !== "none" && (
        <span className={css.role} data-role={role} title={roleFacts[role].name}>
          {roleFacts[role].mark}
        </span>
      )}
      {left > 0 && <span className={css.time}>{R.string("room_seconds", left)}</span>}
    </>
  );
});
