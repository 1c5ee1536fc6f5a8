/*
 * Draws the row of seats above the content, in the order that `game.seats` gives. `seatLookFor`
 * decides the name, icon and badge of a seat, and the two tables turn a badge into its picture and
 * its spoken word. A tap goes to `handleJubenSeatTap`.
 */
import { observer } from "mobx-react-lite";
import { useAsyncAction } from "../../../../kit/loading/useAsyncAction";
import { Avatar } from "../../../../kit/people/Avatar";
import { Picture } from "../../../../kit/pictures/Picture";
import { seatPictureRef } from "../../seats/getPointByUid";
import { SpeakingText } from "../../seats/SpeakingText";
import type { RoomPosition } from "../../session/records";
import { handleJubenSeatTap } from "./handleJubenSeatTap";
import type { JubenGame } from "./JubenGame";
import { R } from "./R";
import css from "./Seats.module.css";
import { type JubenSeatBadge, seatLookFor } from "./seatLookFor";

/**
 * The key is the seat's position and not its index, so when the script starts and the seats are
 * sorted by role, the mounted seats move along with their state.
 */
export const Seats = observer(function Seats({ game }: { game: JubenGame }) {
  return (
    <ol className={css.seats}>
      {game.seats.map((seat) => (
        <Seat key={seat.position} game={game} seat={seat} />
      ))}
    </ol>
  );
});

const badges = {
  done: "ic_user_ready.svg",
  owner: "ic_user_room_owner.svg",
  left: "ic_user_takeoff.svg",
} as const satisfies Record<JubenSeatBadge, string>;

/**
 * These words follow the name in the button's label, so a screen reader also announces what the
 * badge shows.
 */
const words = {
  done: "juben_done",
  owner: "juben_owner",
  left: "juben_has_left",
} as const satisfies Record<JubenSeatBadge, string>;

/**
 * An undefined `icon` draws the free face, which offers the invitation picture only until the
 * script runs.
 */
const Seat = observer(function Seat({ game, seat }: { game: JubenGame; seat: RoomPosition }) {
  const { name, icon, badge, isOwn } = seatLookFor(game, seat);
  const tap = useAsyncAction();
  // A seat with uid 0 is never looked up among the speakers.
  const speaks = seat.uid > 0 && game.room.voice.speakers.has(seat.uid);
  return (
    <li className={css.seat} data-own={isOwn} data-badge={badge}>
      <button
        type="button"
        aria-label={badge ? `${name} ${R.string(words[badge])}` : name}
        data-speaks={speaks}
        onClick={() => tap.run(() => handleJubenSeatTap(game, seat))}
      >
        <span ref={seatPictureRef(seat.position)} className={css.face}>
          {icon === undefined ? (
            <span className={css.free}>{!game.isRunning && <Picture src={R.imagePath("invite_seat.svg")} />}</span>
          ) : (
            <Avatar icon={icon} size={52} />
          )}
        </span>
        {badge && (
          <span className={css.badge} data-look={badge}>
            <Picture src={R.imagePath(badges[badge])} width={13} />
          </span>
        )}
      </button>
      {speaks && <SpeakingText />}
      <span className={css.name}>{name}</span>
    </li>
  );
});
