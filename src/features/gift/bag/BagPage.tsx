/*
 * Shows the bag as a grid of cells above a foot with the actions. A tap on a cell only changes the
 * selection in the bag model; the grid and the foot both read it from there, so they agree on the
 * chosen item.
 */
import { observer } from "mobx-react-lite";
import type { BagItem } from "../../../kit/bag/BagItem";
import { couponValueText } from "../../../kit/bag/couponText";
import { countText, GoodsCell } from "../../../kit/bag/GoodsCell";
import grid from "../../../kit/bag/GoodsGrid.module.css";
import { ErrorData } from "../../../kit/loading/ErrorData";
import { Coupon } from "../../../kit/pay/Coupon";
import type { GiftSheetModel } from "../GiftSheetModel";
import { R } from "../R";
import css from "./BagPage.module.css";
import { GiftBagFoot } from "./GiftBagFoot";

/** The items in the user's bag, and what can be done with the chosen one. */
export const BagPage = observer(function BagPage({ sheet: { bag, place } }: { sheet: GiftSheetModel }) {
  // `items` is also empty while the offer has no value, so this covers that case too. A tap loads
  // the offer again.
  if (!bag.items.length) return <ErrorData message={R.string("empty_bag")} onTap={place.offer.refresh} empty />;
  return (
    <div className={css.page}>
      <ul className={grid.grid}>
        {bag.items.map((item) => (
          <GoodsCell
            key={item.id}
            image={item.image}
            name={item.name}
            badge={badgeOf(item)}
            tag={item.type === "coupon" && <Coupon>{couponValueText(item)}</Coupon>}
            isChosen={item === bag.item}
            onTap={() => bag.choose(item.id)}
          >
            {item.price > 0 && !hasNoPrice(item) && Math.trunc(item.price / 100) + R.string("gift_coin")}
          </GoodsCell>
        ))}
      </ul>
      <GiftBagFoot model={bag} />
    </div>
  );
});

/**
 * For these types the cell leaves the price out even if the item has one. For others it is cut to
 * whole coins: 550 shows as 5.
 */
const hasNoPrice = ({ type }: BagItem) => type === "header" || type === "mounts";

/**
 * A single item gets no badge; the number appears from 2 on.
 */
function badgeOf({ count, type }: BagItem) {
  if (count < 2) return undefined;
  return type === "coupon" ? <Coupon>{countText(count)}</Coupon> : countText(count);
}
