/*
 * Lists the things for sale as a grid, with a bar below for the count, the total and the purchase.
 * A tap on a cell stores its `cid` in the model, whose `good` then decides which cell is marked
 * and what the bar sells. Amounts arrive in cents and are shown in coins.
 */
import { observer } from "mobx-react-lite";
import { getManager } from "../../../base/managers";
import { GoodsCell } from "../../../kit/bag/GoodsCell";
import grid from "../../../kit/bag/GoodsGrid.module.css";
import { QuantityStepper } from "../../../kit/bag/QuantityStepper";
import { Button } from "../../../kit/controls/Button";
import { ErrorData } from "../../../kit/loading/ErrorData";
import { NumText } from "../../../kit/marks/NumText";
import { Coupon } from "../../../kit/pay/Coupon";
import { bottomBarRef } from "../../../toolkit/bottomBar";
import foot from "../Foot.module.css";
import { R } from "../R";
import type { ShopItem } from "../vipApi";
import { maxPurchaseCount, type ShopModel } from "./ShopModel";
import css from "./ShopTab.module.css";

export const ShopTab = observer(function ShopTab({ model }: { model: ShopModel }) {
  // Also the case while the mall has no value, since the model then gives an empty list.
  if (!model.goods.length) return <ErrorData message={R.string("empty_shop")} empty />;
  return (
    <div className={css.tab}>
      <ul className={`${grid.grid} ${grid.wide}`}>
        {model.goods.map((good) => (
          <GoodsCell
            key={good.cid}
            image={good.image}
            name={good.name}
            badge={good.coupon?.badge && <Coupon color="rose">{good.coupon.badge}</Coupon>}
            isChosen={good === model.good}
            onTap={() => model.choose(good.cid)}
          >
            <Price good={good} isChosen={good === model.good} />
          </GoodsCell>
        ))}
      </ul>
      <Foot model={model} />
    </div>
  );
});

/**
 * Drops any part of a coin: 1250 cents show as 12.
 */
const coins = (cents: number) => R.string("shop_price", Math.trunc(cents / 100));

/** The price of a thing. If it is chosen, a usable coupon is taken off. */
function Price({ good: { price, coupon }, isChosen }: { good: ShopItem; isChosen: boolean }) {
  // The discount is cut to whole coins before it is taken off. For a price of 1000 and a coupon of
  // 250 cents, 200 are taken off and 8 is shown beside the struck 10; taking off all 250 would
  // show 7.
  const off = isChosen && coupon?.isUsable ? Math.trunc(coupon.off / 100) * 100 : 0;
  if (!off) return coins(price);
  return (
    <>
      {coins(Math.max(0, price - off))} <s>{coins(price)}</s>
    </>
  );
}

/**
 * The total is the full price times the count, without the coupon, just like the `money` of the
 * purchase. A balance of whole coins gets one decimal, so 500 cents show as 5.0 and 1234 as 12.34.
 */
const Foot = observer(function Foot({ model: { good, count, setCount, balance, buy } }: { model: ShopModel }) {
  // Happens when the tapped thing is gone after a reload: the model does not fall back to another
  // one, so nothing can be bought until the user taps again.
  if (!good) return null;
  return (
    <footer ref={bottomBarRef} className={foot.foot}>
      <div className={foot.facts}>
        <strong className={css.total}>
          <NumText>{coins(good.price * count)}</NumText>
        </strong>
        <button type="button" className={css.charge} onClick={() => getManager("settings").openBalanceScreen()}>
          {R.string("shop_charge", Number.isInteger(balance / 100) ? (balance / 100).toFixed(1) : balance / 100)}
        </button>
      </div>
      <QuantityStepper count={count} most={maxPurchaseCount} onChange={setCount} />
      <Button busy={buy.busy} onTap={buy.run}>
        {R.string("buy")}
      </Button>
    </footer>
  );
});
