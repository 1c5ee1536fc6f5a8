/*
 * Draws one pair of the couples ranking, with a tappable person on each side and the remaining
 * time between them. The badge shows the pair's own rank if that is 1 to 3; otherwise it shows the
 * place in the list, in the plain style, so rank 0 at place 5 gives a plain 5. The time left is
 * computed from `until` minus the current time, both in seconds.
 */
import { observer } from "mobx-react-lite";
import { computedByTime } from "../../../base/words/computedByTime";
import { RankBadge } from "../../../kit/marks/RankBadge";
import { Avatar } from "../../../kit/people/Avatar";
import { Picture } from "../../../kit/pictures/Picture";
import { R } from "../R";
import type { RankingRowProps } from "../RankingView";
import type { CoupleRow } from "../rankApi";
import css from "./CoupleCard.module.css";
import { formatTimeLeft } from "./formatTimeLeft";
import { showImage } from "./taps";

/**
 * Typed by `left`, but `right` has the same shape, so one component serves both.
 */
const Side = ({ of: { uid, icon, name } }: { of: CoupleRow["left"] }) => (
  <button type="button" className={css.side} onClick={() => showImage(uid)}>
    <Avatar icon={icon} size={70} />
    <b>{name}</b>
  </button>
);

/** A couple, and how long their bond is still paid for. */
export const CoupleCard = observer(({ row: { left, right, rank, isCouple, until }, place }: RankingRowProps<CoupleRow>) => (
  <article className={css.card} data-first={place <= 3}>
    <span className={css.place}>
      <RankBadge place={rank > 0 && rank <= 3 ? rank : place} plain={rank > 3 || rank <= 0} />
    </span>
    <Side of={left} />
    <div className={css.tie}>
      <Picture src={R.imagePath(isCouple ? "rank_cp.png" : "rank_sweet.png")} width={48} />
      <span className={css.left}>
        <Picture src={R.imagePath("icon_day.png")} width={13} />
        {computedByTime((now) => formatTimeLeft(until - now))}
      </span>
    </div>
    <Side of={right} />
  </article>
));
