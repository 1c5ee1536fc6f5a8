/*
 * Shows the price per unit with the count, then the reduction, then the sum to pay. The sum comes
 * from the model, so it's the same one that the form compares after a refusal.
 */
import { observer } from "mobx-react-lite";
import { NumText } from "../../../kit/marks/NumText";
import { formatCoins } from "../parts/inText";
import rows from "../parts/rows.module.css";
import { R } from "../R";
import type { OrderFormModel } from "./OrderFormModel";

/** The price of an order that is paid per unit. */
export const UnitPrice = observer(function UnitPrice({ model: { choice, num, total, offer } }: { model: OrderFormModel }) {
  // Without a chosen service there is no price to show.
  if (!choice) return null;
  const { price, free, minPrice } = choice.way;
  // Looks at a single unit: 3000 less 1000 is marked if `minPrice` is 2000 or more, and a
  // `minPrice` of 0 never marks. In the total the reduction counts once, so two units cost 5000.
  const isSpecial = minPrice > 0 && price - free <= minPrice;
  return (
    <>
      <p className={rows.row}>
        {R.string("order_fee")}
        {isSpecial && <small className={rows.mark}>{R.string("order_special_preferential")}</small>}
        <span className={rows.value}>
          <NumText>
            {formatCoins(price)} x {num}
          </NumText>
        </span>
      </p>
      <p className={rows.row}>
        {R.string("order_preferential")}
        {(offer.value?.subsidy ?? 0) > 0 && <small className={rows.mark}>{R.string("first_order_special_preferential")}</small>}
        <span className={rows.value}>
          <NumText>{free > 0 ? `-${formatCoins(free)}` : 0}</NumText>
        </span>
      </p>
      <p className={rows.row}>
        {R.string("actual_payment")}
        <span className={rows.value}>
          <span className={rows.total}>
            <NumText>{formatCoins(total)}</NumText>
          </span>
        </span>
      </p>
    </>
  );
});
