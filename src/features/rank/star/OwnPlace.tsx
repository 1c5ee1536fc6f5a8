/*
 * Draws the bar with the user's own place and count for the chosen gift, and a button that opens
 * the rules. The label of the side tells whether the count is of gifts received or given.
 */
import { displayDialog } from "../../../kit/dialogs/overlay";
import { NumText } from "../../../kit/marks/NumText";
import { Avatar } from "../../../kit/people/Avatar";
import { bottomBarRef } from "../../../toolkit/bottomBar";
import { R } from "../R";
import { giftSideLabel } from "./StarRow";
import css from "./StarRow.module.css";
import type { GiftSide, StarGift, WeekStars } from "./starApi";

const showRules = () =>
  displayDialog({
    builder: () => (
      <div className={css.rules}>
        <h2>{R.string("rank_rule_of_activity")}</h2>
        <p>{R.string("rank_rule_detail")}</p>
      </div>
    ),
  });

interface Props {
  /**
   * Never undefined here: StarView leaves the bar out until the user is known.
   */
  user: NonNullable<WeekStars["user"]>;
  own: StarGift["own"];
  side: GiftSide;
}

/**
 * Places up to 99 are shown as numbers; from 100 on the text is "99+".
 */
export const OwnPlace = ({ user: { icon, name }, own: { place, count }, side }: Props) => (
  <footer ref={bottomBarRef} className={css.own}>
    <span className={css.place}>
      <NumText>{place > 99 ? "99+" : place}</NumText>
    </span>
    <Avatar icon={icon} size={42} />
    <div>
      <b>{name}</b>
      <p>{R.string("rank_pieces", giftSideLabel(side), count)}</p>
    </div>
    <button type="button" className={css.about} onClick={showRules}>
      {R.string("rank_rule_of_activity")}
    </button>
  </footer>
);
