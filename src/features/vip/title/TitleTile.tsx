/*
 * Draws one offer as a button that reports taps and leaves the choice to its parent. Prices and
 * the stock of cards or coupons are left out where the App Store sells the title.
 */
import { renewalAmount, titlePrice } from "../../../../wire/vip";
import { NumText } from "../../../kit/marks/NumText";
import { Coupon } from "../../../kit/pay/Coupon";
import { R } from "../R";
import type { TitleOffer } from "../vipApi";
import { Emblem } from "./Emblem";
import { isSoldByAppStore } from "./isSoldByAppStore";
import css from "./TitleTile.module.css";

interface Props {
  offer: TitleOffer;
  /**
   * Set by the parent, since the tile keeps no state.
   */
  isChosen: boolean;
  onTap(): void;
}

/** An offer: a title for some months, with the price after discounts. */
export function TitleTile({ offer, isChosen, onTap }: Props) {
  // A held title shows its months on the emblem in place of the name, as its renewals can differ
  // just in duration.
  const { level, name, months, isHeld } = offer;
  return (
    <button type="button" className={css.tile} data-title={level} aria-pressed={isChosen} onClick={onTap}>
      <span className={css.emblem}>
        <Emblem level={level} size={64} />
        {isHeld && <span className={css.months}>{R.string("title_months", months)}</span>}
      </span>
      {!isHeld && <span className={css.name}>{name}</span>}
      {!isSoldByAppStore() && <Price offer={offer} />}
      {!isSoldByAppStore() && offer.cid > 0 && <Stock offer={offer} />}
    </button>
  );
}

function Price({ offer: { price, off, isHeld, bonus } }: { offer: TitleOffer }) {
  // In whole coins, so a bonus below one coin becomes 0 and is not mentioned. A discount takes
  // precedence: the bonus appears only if `off` is 0.
  const gift = Math.trunc(renewalAmount(bonus, isHeld) / 100);
  return (
    <>
      <span className={css.price}>
        <NumText>{R.string("title_price", titlePrice(price, off, isHeld))}</NumText>
        {off > 0 && <s>{R.string("title_price", Math.trunc(price / 100))}</s>}
      </span>
      {off > 0 && <small>{R.string("title_coupon_discount_price", Math.trunc(off / 100))}</small>}
      {!off && gift > 0 && <small>{R.string("title_send_price", gift)}</small>}
    </>
  );
}

/** The number of cards or coupons for this title in the bag. */
function Stock({ offer: { count, countType } }: { offer: TitleOffer }) {
  // 99 is still shown exactly, 100 becomes "99+".
  const text = count > 99 ? "99+" : count;
  return <span className={css.stock}>{countType === "coupon" ? <Coupon color="rose">{text}</Coupon> : <b>{text}</b>}</span>;
}
