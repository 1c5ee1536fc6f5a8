/*
 * Draws one seat of the undercover game with its player, badge and voters. The player comes from
 * the game's record of the seat and not from who sits there now, so he stays visible after
 * leaving. `badgeOf` gathers what `badgeFor` needs from the model, both for the picture (`Over`)
 * and for the words that screen readers get (`toldOf`). A tap goes to the model, which decides
 * what it means.
 */
import { observer } from "mobx-react-lite";
import { SeatName } from "../../seats/SeatName";
import type { AriaParts } from "../../seats/seatCaption";
import { UserIcon } from "../../seats/UserIcon";
import { PackageAtMic } from "../../seats/UserListNormal";
import type { RoomPosition } from "../../session/records";
import { badgeFor } from "./badgeFor";
import { R } from "./R";
import { readUnderPlayer } from "./records";
import type { UnderGame } from "./UnderGame";
import css from "./UnderSeat.module.css";

interface Props {
  model: UnderGame;
  seat: RoomPosition;
}

/** A seat and its player, also when he has left it during the game. */
export const UnderSeat = observer(function UnderSeat({ model, seat }: Props) {
  const { room, game } = model;
  // This `uid` remains when `seat.uid` is empty, and the two together mark a player as away. It
  // also replaces the seat's own in what `UserIcon` gets.
  const { uid, isOut } = readUnderPlayer(seat);
  const isTurn = game.phase === "desc" && game.current === seat.position;
  return (
    <li className={css.cell} data-out={isOut}>
      <UserIcon
        room={room}
        seat={{ ...seat, uid }}
        hasTurn={isTurn}
        isAway={uid > 0 && !seat.uid}
        over={<Over model={model} seat={seat} />}
        told={[isTurn && R.string("room_describes"), ...toldOf(model, seat)]}
        onTap={() => model.tap(seat)}
      >
        <span className={css.name}>{uid > 0 && <SeatName position={seat.position} name={seat.name} />}</span>
      </UserIcon>
      <PackageAtMic room={room} seat={seat} />
    </li>
  );
});

/**
 * `playerAt` works without its object because the model binds its methods. With `seconds` left at
 * 0, `badgeFor` never returns a number as the text.
 */
function badgeOf({ room, game, own, playerAt }: UnderGame, seat: RoomPosition, seconds = 0) {
  // Undefined for a visitor without a seat, who then gets no badge that invites him to vote.
  const me = own && room.position && { player: own, position: room.position.position };
  return badgeFor(game, { player: playerAt(seat), position: seat.position, seconds }, me);
}

/** The content of `Over` for screen readers, without the seconds. */
function toldOf(model: UnderGame, seat: RoomPosition): AriaParts {
  const badge = badgeOf(model, seat);
  // Positions count from 0 but people read them from 1: voters at 0 and 3 are told as "1、4".
  const voters = model.votersOf(seat.position).map((voter) => voter + 1);
  return [
    badge?.look === "out" && R.string("room_out"),
    typeof badge?.text === "string" && R.string(badge.text),
    voters.length > 0 && R.string("room_votes_from", voters.join("、")),
  ];
}

/**
 * The seconds are read here and not in `UnderSeat`, so their change cannot make the whole seat
 * render again.
 */
const Over = observer(function Over({ model, seat }: Props) {
  const { position, counter } = seat;
  const badge = badgeOf(model, seat, model.room.socket.secondsUntil(counter));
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
