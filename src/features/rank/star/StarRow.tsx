/*
 * Draws one user below the podium, with place, portrait and number of gifts; a tap opens the
 * user's images.
 */
import { NumText } from "../../../kit/marks/NumText";
import { FramedAvatar } from "../../../kit/people/FramedAvatar";
import { R } from "../R";
import { showImage } from "../rows/taps";
import css from "./StarRow.module.css";
import type { GiftSide, WeeklyStar } from "./starApi";

/**
 * Side 0 is falsy and gives "receive", side 1 gives "send". OwnPlace uses it too.
 */
export const giftSideLabel = (side: GiftSide) => R.string(side ? "rank_send" : "rank_receive");

interface Props {
  star: WeeklyStar;
  /**
   * Counted from 1, so the first row after the podium has 4.
   */
  place: number;
  side: GiftSide;
  frame?: string | undefined;
}

export const StarRow = ({ star: { uid, icon, name, count }, place, side, frame }: Props) => (
  <button type="button" className={css.row} onClick={() => showImage(uid)}>
    <span className={css.place}>
      <NumText>{place}</NumText>
    </span>
    <FramedAvatar icon={icon} size={42} frame={frame} />
    <b>{name}</b>
    <span className={css.count}>
      {giftSideLabel(side)} <NumText>{count}</NumText>
    </span>
  </button>
);
