import { observer } from "mobx-react-lite";
import { isGoddessSeat } from "../../../../wire/room";
import { NumText } from "../../../kit/marks/NumText";
import { Picture } from "../../../kit/pictures/Picture";
import type { ChatRoomData } from "../session/ChatRoomData";
import type { RoomPosition } from "../session/records";
import { formatGiftSum } from "./formatGiftSum";
import { LoveCover } from "./LoveCover";
import { R } from "./R";
import { seatCaption } from "./seatCaption";
import { UserIcon } from "./UserIcon";
import css from "./UserListNormal.module.css";

interface Props {
  room: ChatRoomData;
}

/** All seats but the host's, who sits above them. Beside eight seats the owner has a place apart. */
export const UserListNormal = observer(function UserListNormal({ room }: Props) {
  const seats = room.positions.slice(room.isEightPosition ? 0 : 1);
  return (
    <ol className={css.seats} data-guarded={room.config?.types === "radio-defend"}>
      {seats.map((seat, order) => (
        <Seat key={seat.position} room={room} seat={seat} order={order} />
      ))}
    </ol>
  );
});

const Seat = observer(function Seat({ room, seat, order }: Props & { seat: RoomPosition; order: number }) {
  const { config } = room;
  const isLove = config?.types === "cp-love";
  return (
    <li className={css.cell}>
      <UserIcon room={room} seat={seat}>
        <span className={css.label} data-numbered={isLove}>
          {isLove && <i data-goddess={isGoddessSeat(seat.position)}>{seat.position}</i>}
          {seatCaption(room, seat)}
        </span>
      </UserIcon>
      {config?.types === "radio-defend" ? <RoomDefendAtMic order={order} /> : <PackageAtMic room={room} seat={seat} />}
      {isLove && <LoveCover room={room} seat={seat} />}
    </li>
  );
});

interface Sum extends Props {
  seat: RoomPosition;
  /** Whether the sum stands on the left, because a game needs the right side. */
  isLeft?: boolean;
}

/** The sum of a seat's gifts. A free seat shows it only if it has some from before. */
export const PackageAtMic = observer(function PackageAtMic({ room, seat, isLeft }: Sum) {
  if (!room.config?.package || !(seat.uid || seat.package)) return null;
  return (
    <span className={css.tips} data-left={isLeft}>
      <NumText>{formatGiftSum(seat.package)}</NumText>
    </span>
  );
});

const frames = ["first", "second", "third"] as const;

/** The mark of a guard's seat, by its rank: gold, silver, and brass from the third on. */
const RoomDefendAtMic = ({ order }: { order: number }) => {
  const rank = frames[order] ?? "third";
  return (
    <span className={css.guard} data-rank={rank}>
      <Picture src={R.imagePath(`radio_${rank}.png`)} />
    </span>
  );
};
