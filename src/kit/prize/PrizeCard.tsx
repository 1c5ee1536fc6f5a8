/*
 * Draws a card with a list of gifts between the back and the front of a pocket, with confetti on
 * top. `PrizeCard` keeps no state: closing is reported through `onClose`, and the next step is
 * whatever button the caller passes as `children`. Whether there is a `note` decides how much each
 * `Gift` says about itself. With fewer than three gifts the list is marked, so that the stylesheet
 * can lay it out differently.
 */
import type { ReactNode } from "react";
import { clock } from "../../base/clock";
import { storageUrl } from "../../base/media/imageUrl";
import { Util } from "../../base/phone/Util";
import { couponCoins } from "../../base/words/figures";
import { NumText } from "../marks/NumText";
import { CachedNetworkImage } from "../pictures/CachedNetworkImage";
import { Picture } from "../pictures/Picture";
import type { Gifts } from "./Gifts";
import css from "./PrizeCard.module.css";
import { R } from "./R";

interface Props {
  title: string;
  /** A text about all items. Without it each item shows its number and how long it lasts. */
  note?: ReactNode;
  /**
   * Drawn in this order and keyed by position, so the same item may occur twice.
   */
  gifts: Gifts[];
  /**
   * Called by the cross on the card. The card stays until the caller removes it.
   */
  onClose(): void;
  /** The button for the next step. It lies on the pocket. */
  children: ReactNode;
}

/**
 * Confetti takes these in turn: with six colours, the piece at index 6 has the first one again.
 */
const colors = ["#ff4981", "#ffa844", "#c98bff", "#92cfff", "#ff9fbc", "#d12863"];

/** Pieces of confetti, spread evenly over the card, and always at the same places. */
const confetti = Array.from({ length: 14 }, (_, index) => ({
  background: colors[index % colors.length],
  translate: `${((index * 73) % 390) - 23}px ${((index * 151) % 430) - 230}px`,
  rotate: `${(index * 67) % 180}deg`,
}));

/** Gifts on a card that rises out of a pocket. For a dialog with `ground: "none"`. */
export const PrizeCard = ({ title, note, gifts, onClose, children }: Props) => (
  <div className={css.prize}>
    <div className={css.back} />
    <section className={css.card}>
      <h2>{title}</h2>
      {note && <p className={css.note}>{note}</p>}
      <button type="button" className={css.close} aria-label={R.string("base_close")} onClick={onClose}>
        <Picture src={R.imagePath("close.svg")} width={20} color="text-2" />
      </button>
      <ul className={css.gifts} data-few={gifts.length < 3}>
        {gifts.map((gift, index) => (
          <Gift key={index} gift={gift} isAlone={!note} />
        ))}
      </ul>
    </section>
    <div className={css.front}>
      <Picture src={R.imagePath("pocket.svg")} width={304} height={124} />
      {children}
    </div>
    <div className={css.confetti} aria-hidden="true">
      {confetti.map((style, index) => (
        <i key={index} style={style} />
      ))}
    </div>
  </div>
);

/**
 * A button to pass to `PrizeCard` as its child. It is not tied to `onClose`, so `onTap` has to
 * close the card itself where that is wanted.
 */
export const PrizeButton = ({ onTap, children }: { onTap(): void; children: string }) => (
  <button type="button" className={css.button} onClick={onTap}>
    {children}
  </button>
);

/**
 * Tells until when a coupon lasts. The days count from the moment of drawing, as a gift carries no
 * start time, and the date is in the time zone of the phone. Month and day get two digits, so that
 * month 3 and day 5 read 03/05.
 */
function endOf(days: number): string {
  // 0 means without end, and must not reach the sum below, which would name today as the last day.
  if (!days) return R.string("prize_for_ever");
  const end = new Date(clock.now + days * 86_400_000);
  const date = [end.getFullYear(), end.getMonth() + 1, end.getDate()].map((part) => `${part}`.padStart(2, "0")).join("/");
  return date + R.string("prize_ends");
}

/**
 * `isAlone` is true if no note speaks for all the gifts. Only then does an item show its number,
 * and a coupon its end. A number of 1 is left out, 999 is shown in full and 1000 becomes "999+".
 * Items of type `exp` show no number at all.
 */
const Gift = ({ gift: { type, name, image, num, off, period }, isAlone }: { gift: Gifts; isAlone: boolean }) => (
  <li>
    <span className={css.thing} data-type={type}>
      <CachedNetworkImage imageUrl={storageUrl(image)} width="100%" fit="contain" />
      {type === "coupon" && <b>{couponCoins(off) + Util.coin}</b>}
      {isAlone && num > 1 && type !== "exp" && (
        <em>
          <NumText>{num > 999 ? "999+" : num}</NumText>
        </em>
      )}
    </span>
    {name}
    {isAlone && type === "coupon" && <small>{endOf(period)}</small>}
  </li>
);
