import { memo, type ReactNode, useState } from "react";
import { trustedImageUrl } from "../../base/media/imageUrl";
import { CachedNetworkImage } from "../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../kit/pictures/Picture";
import { ScrollSentinel } from "../../toolkit/ScrollSentinel";
import type { TeamRoom } from "./homeApi";
import { R } from "./R";
import css from "./RoomItemWidget.module.css";
import { splitRoomName } from "./splitRoomName";

export interface RoomTaps {
  onTap?: (room: TeamRoom) => void;
  /** Called for a tap on the picture, in lists where the rest of the card cannot be tapped. */
  onIconTap?: (room: TeamRoom) => void;
}

/** A room's card. Memoized, so that changes of other rooms do not render it again. */
export const RoomItemWidget = memo(function RoomItemWidget({ room, onTap, onIconTap }: { room: TeamRoom } & RoomTaps) {
  const { name, icon, host, game, color, girls, boys, waits } = room;
  return (
    <Tap className={css.card} onTap={onTap && (() => onTap(room))}>
      <span className={css.game} style={{ background: color }}>
        {game}
      </span>
      <span className={css.name}>
        <Name>{name}</Name>
      </span>
      <Tap className={css.icon} onTap={onIconTap && (() => onIconTap(room))}>
        <Icon path={icon} />
        {waits && <span className={css.waits}>{R.string("waits_for_players")}</span>}
      </Tap>
      <span className={css.people}>
        <span className={css.host}>{host}</span>
        {girls > 0 && <Count of="girls" count={girls} />}
        {boys > 0 && <Count of="boys" count={boys} />}
      </span>
    </Tap>
  );
});

/** The numbers of characters that fit on a line of the smallest phones, of small ones and of the usual ones. */
const widths = [7, 9, 10];

/** Breaks between words where there is room, else anywhere, so that the whole name can be read. */
function Name({ children }: { children: string }) {
  const { halves, width } = splitRoomName(children);
  return (
    <span data-width={halves[0] && widths.find((most) => width <= most)}>
      <span>{halves[0]}</span>
      <wbr />
      <span>{halves[1]}</span>
    </span>
  );
}

/** Loads the picture when the card comes near the screen: there are fifty cards, and six are visible. */
function Icon({ path }: { path: string }) {
  const [isNear, setNear] = useState(false);
  if (isNear)
    return <CachedNetworkImage imageUrl={trustedImageUrl(path, "!head150")} width="100%" height="100%" errorWidget={nobody} />;
  return (
    <div>
      <ScrollSentinel onNear={() => setNear(true)} />
    </div>
  );
}

const nobody = <img src={R.imagePath("user_icon_default.png")} alt="" />;

const Count = ({ of, count }: { of: "girls" | "boys"; count: number }) => (
  <span className={css.count} data-of={of} role="img" aria-label={R.string(of, count)}>
    <Picture src={R.imagePath(`${of}.svg`)} width={10} color="sex" />
    {count}
  </span>
);

const Tap = ({
  className,
  onTap,
  children,
}: {
  className: string | undefined;
  onTap: (() => void) | undefined;
  children: ReactNode;
}) =>
  onTap ? (
    <button type="button" className={className} onClick={onTap}>
      {children}
    </button>
  ) : (
    <span className={className}>{children}</span>
  );
