/*
 * Draws the line of facts in a room's row. Games and VIP rooms of type "auto" show the play or the
 * crowd and then the host; the others show a state, whether the user follows, and the host with
 * his role in brackets.
 */
import { NumText } from "../../kit/marks/NumText";
import { Picture } from "../../kit/pictures/Picture";
import { R } from "./R";
import css from "./RoomInfo.module.css";
import type { RoomItem } from "./roomListApi";

/** What happens in a room, and who hosts it. */
export function RoomInfo({ room }: { room: RoomItem }) {
  const { isGame, waits, types, property, host, isFollowed } = room;
  // A running game shows that it is on. A game that still waits, like a VIP "auto" room, shows how
  // many women and men are there instead.
  if (isGame || (types === "auto" && property === "vip")) {
    return (
      <>
        {isGame && !waits ? <span className={css.lively}>{R.string("rank_gaming")}</span> : <Crowd room={room} />}
        <span className={css.host}>{host}</span>
      </>
    );
  }
  return (
    <>
      <State room={room} />
      {isFollowed && <span className={css.quiet}>{R.string("rank_has_attention")}</span>}
      <span className={css.host}>{`[${R.string(types === "radio-defend" ? "rank_anchor" : "rank_reception")}]${host}`}</span>
    </>
  );
}

/** In rooms for a single customer, whether the host is free; elsewhere the number of visitors. */
function State({ room: { types, hasBoss, online } }: { room: RoomItem }) {
  if (types === "order" || types === "cp") {
    // A customer in the room makes the host busy, whatever the type; only a free host gets the
    // label of his type.
    if (hasBoss) return <span className={css.quiet}>{R.string("rank_busy")}</span>;
    return <span className={css.free}>{R.string(types === "order" ? "rank_order" : "rank_leisure")}</span>;
  }
  return (
    <span className={css.lively}>
      <Picture src={R.imagePath("room_hot_small.png")} width={12} />
      <NumText>{online}</NumText>
    </span>
  );
}

/**
 * A count of 0 is left out, so an empty room shows neither. The role and label make picture and
 * number read as one phrase.
 */
const Crowd = ({ room: { girls, boys } }: { room: RoomItem }) => (
  <>
    {girls > 0 && (
      <span className={css.count} data-of="girls" role="img" aria-label={R.string("girls", girls)}>
        <Picture src={R.imagePath("qr_female.png")} width={10} />
        {girls}
      </span>
    )}
    {boys > 0 && (
      <span className={css.count} data-of="boys" role="img" aria-label={R.string("boys", boys)}>
        <Picture src={R.imagePath("qr_male.png")} width={10} />
        {boys}
      </span>
    )}
  </>
);
