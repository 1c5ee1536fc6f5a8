/*
 * Shows the bag as a grid, with a foot for the chosen thing. A tap goes to `model.choose`, and the
 * model works out from it and the current bag which `item` is chosen. That item marks its cell and
 * picks the foot: pieces get the bar that combines them and then refreshes the mall, and other
 * things get `VipBagFoot`.
 */
import { observer } from "mobx-react-lite";
import { useDeferredValue } from "react";
import { formatDate } from "../../../base/words/times";
import type { BagItem } from "../../../kit/bag/BagItem";
import { couponValueText } from "../../../kit/bag/couponText";
import { countText, GoodsCell } from "../../../kit/bag/GoodsCell";
import grid from "../../../kit/bag/GoodsGrid.module.css";
import { ErrorData } from "../../../kit/loading/ErrorData";
import { Coupon } from "../../../kit/pay/Coupon";
import { PieceBagBar } from "../../../kit/piece/PieceBagBar";
import { bottomBarRef } from "../../../toolkit/bottomBar";
import { R } from "../R";
import css from "./BagTab.module.css";
import { VipBagFoot } from "./VipBagFoot";
import type { VipBagModel } from "./VipBagModel";

/** How many things are shown at first, which is more than a screen holds. The others follow. */
const atFirst = 24;

/** All that the user has, and what he can do with it. */
export const BagTab = observer(function BagTab({ model }: { model: VipBagModel }) {
  const { items, item: chosen, mall } = model;
  // Keeps a large bag from delaying the first render. Of 200 things, the first render draws 24 and
  // a deferred one draws all 200. A bag of 10 is drawn whole at once, as the slice ends with the
  // list.
  const drawn = useDeferredValue(items.length, atFirst);
  if (!items.length) return <ErrorData message={R.string("empty_bag")} empty />;
  return (
    <div className={css.tab}>
      <ul className={`${grid.grid} ${grid.wide}`}>
        {items.slice(0, drawn).map((item) => (
          <GoodsCell
            key={item.id}
            image={item.image}
            name={item.name}
            badge={item.count > 1 && item.type !== "exp" && countText(item.count)}
            tag={item.type === "coupon" && <Coupon>{couponValueText(item)}</Coupon>}
            isChosen={item === chosen}
            onTap={() => model.choose(item)}
          >
            {factOf(item)}
          </GoodsCell>
        ))}
      </ul>
      {chosen?.type === "piece" ? (
        <footer ref={bottomBarRef} className={css.pieces}>
          <PieceBagBar config={{ id: chosen.id }} globalPiece={mall.value?.pieces ?? {}} onCombine={mall.refresh} />
        </footer>
      ) : (
        chosen && <VipBagFoot model={model} item={chosen} />
      )}
    </div>
  );
});

/** The price of a thing, or how long it is valid. */
function factOf({ type, price, isUsed, period, end }: BagItem): string {
  // An `end` of 0 stands for no limit. Only the first ten characters of the formatted date are
  // shown.
  const until = end > 0 ? R.string("valid_util", formatDate(end).slice(0, 10)) : R.string("valid_forever");
  // Must come before the next case, which would otherwise show a header or mounts in use by its
  // `period` and not by its end.
  if (type === "coupon" || ((type === "header" || type === "mounts") && isUsed)) return until;
  // A header or mounts not yet in use tells how long it will last, and a `period` of 0 counts as
  // forever.
  if (type === "header" || type === "mounts") return period > 0 ? R.string("valid_remain", period) : R.string("valid_forever");
  // The price is divided by 100 and cut to a whole number: 250 shows 2, and 99 shows no price at
  // all.
  return price >= 100 ? R.string("commidity_price", Math.trunc(price / 100)) : "";
}
