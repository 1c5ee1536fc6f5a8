/*
 * Draws one lucky win: the winner, how the prize was won, the room and the time. The portrait
 * opens the winner's images, while the rest of the row opens the room if its id is above 0. A
 * prize without an image gets no picture, and a time of 0 or less is shown as the "three days ago"
 * text instead of a computed difference.
 */
import { observer } from "mobx-react-lite";
import { storageUrl } from "../../../base/media/imageUrl";
import { getDateDiff } from "../../../base/words/times";
import { NumText } from "../../../kit/marks/NumText";
import { Avatar } from "../../../kit/people/Avatar";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { R } from "../R";
import type { RankingRowProps } from "../RankingView";
import type { LuckyRow } from "../rankApi";
import { BadgedName, RankingRow, RoomLabel } from "./RankingRow";
import css from "./RankingRow.module.css";
import { showImage, showRoom } from "./taps";

/**
 * There is no entry for "piece", so Luck has to deal with that source before it looks up a box.
 */
const boxes = { gold: "rank_golden_box", silver: "rank_silver_box", copper: "rank_copper_box" } as const;

function Luck({ of: { from, opened, prize } }: { of: LuckyRow }) {
  // A prize put together from pieces comes from no box, so neither the number opened nor the
  // number won is shown.
  if (from === "piece") {
    return (
      <p>
        {R.string("rank_collect")}
        <span className={css.rush}>{R.string("rank_rush_together")}</span>
        {R.string("rank_compose")}
        <span className={css.prize}>{prize.name}</span>
      </p>
    );
  }
  // From here on `from` can only be a key of `boxes`.
  return (
    <p>
      {R.string("rank_open")}
      <span className={css.box} data-of={from}>
        {R.string(boxes[from])}
      </span>
      <NumText>x{opened} </NumText>
      {R.string("rank_get")}
      <span className={css.prize}>{prize.name}</span>
      <NumText>x{prize.number}</NumText>
    </p>
  );
}

export const LuckyItem = observer(function LuckyItem({ row }: RankingRowProps<LuckyRow>) {
  const { uid, icon, name, prize, room, time } = row;
  return (
    <RankingRow label={room.name} onTap={room.rid > 0 ? () => showRoom(room.rid) : undefined}>
      <button type="button" aria-label={name} onClick={() => showImage(uid)}>
        <Avatar icon={icon} size={56} />
      </button>
      <div className={css.facts}>
        <BadgedName of={row} />
        <Luck of={row} />
        <RoomLabel of={room} />
      </div>
      <div className={css.end}>
        {prize.image && <CachedNetworkImage imageUrl={storageUrl(prize.image)} width={36} fit="contain" />}
        <time>{time > 0 ? getDateDiff(time) : R.string("three_days_ago")}</time>
      </div>
    </RankingRow>
  );
});
