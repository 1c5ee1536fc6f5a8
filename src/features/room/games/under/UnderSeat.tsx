import { observer } from "mobx-react-lite";
import { SeatName } from "../../seats/SeatName";
import { UserIcon } from "../../seats/UserIcon";
import { PackageAtMic } from "../../seats/UserListNormal";
import type { RoomPosition } from "../../session/records";
import { badgeFor } from "./badgeFor";
import { R } from "./R";
import { readPlayer } from "./records";
import type { UnderGame } from "./UnderGame";
import css from "./UnderSeat.module.css";

interface Props {
  model: UnderGame;
  seat: RoomPosition;
}

/** Who has left his seat while the game runs is still drawn there. */
export const UnderSeat = observer(function UnderSeat({ model, seat }: Props) {
  const { room, game } = model;
  const { uid, isOut } = readPlayer(seat);
  const isTurn = game.phase === "desc" && game.current === seat.position;
  return (
    <li className={css.cell} data-out={isOut}>
      <UserIcon
        room={room}
        seat={{ ...seat, uid }}
        hasTurn={isTurn}
        isAway={uid > 0 && !seat.uid}
        over={<Over model={model} seat={seat} />}
        onTap={() => model.tap(seat)}
      >
        <span className={css.name}>{uid > 0 && <SeatName position={seat.position} name={seat.name} />}</span>
      </UserIcon>
      <PackageAtMic room={room} seat={seat} />
    </li>
  );
});

const Over = observer(function Over({ model, seat }: Props) {
  const { room, game, own } = model;
  const { position, counter } = seat;
  const me = own && room.position && { player: own, position: room.position.position };
  const badge = badgeFor(game, { player: model.playerAt(seat), position, seconds: room.socket.secondsUntil(counter) }, me);
  return (
    <>
      {badge && (
        <span className={css.badge} data-look={badge.look}>
          {typeof badge.text === "number" ? R.string("room_seconds", badge.text) : R.string(badge.text)}
        </span>
      )}
      <span className={css.voters}>
        {model.votersOf(position).map((voter) => (
          <i key={voter}>{voter + 1}</i>
        ))}
      </span>
    </>
  );
});
