/*
 * Shows what an order cost, in one of two forms chosen by version: above 0 the gifts, otherwise
 * the price per unit with its discount. The total from money follows in both cases.
 */
import { Util } from "../../../base/phone/Util";
import { giftPictureUrl } from "../../../kit/gift/giftPictureUrl";
import { NumText } from "../../../kit/marks/NumText";
import type { Order } from "../../../kit/orders/Order";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { formatCoins } from "../parts/inText";
import rows from "../parts/rows.module.css";
import { R } from "../R";
import css from "./OrderPrice.module.css";

/** The price of an order per unit, or the gifts that paid for it. Gifts need not cost whole coins. */
export function OrderPrice({ order }: { order: Order }) {
  const { version, gifts } = order;
  // Without a list of gifts the total is left out too, so the whole part disappears.
  if (version > 0 && !gifts.length) return null;
  // Money is in cents. For gifts it is divided here and keeps its fraction, so 1250 shows as 12.5
  // before Util.coin; other orders go through formatCoins.
  return (
    <>
      <div className={rows.line} />
      {version > 0 ? <Gifts gifts={gifts} /> : <Price order={order} />}
      <p className={rows.row}>
        {R.string("order_total")}
        <span className={rows.value}>
          <span className={rows.total}>
            <NumText>{version > 0 ? order.money / 100 + Util.coin : formatCoins(order.money)}</NumText>
          </span>
        </span>
      </p>
    </>
  );
}

/**
 * The gift's id is the key, so an id should occur once in the list.
 */
const Gifts = ({ gifts }: Pick<Order, "gifts">) => (
  <div className={css.gifts}>
    <span>{R.string("has_rewarded")}</span>
    <ul>
      {gifts.map(({ id, name, num }) => (
        <li key={id}>
          <CachedNetworkImage imageUrl={giftPictureUrl(id)} width={44} />
          <small>
            {name} <NumText>x{num}</NumText>
          </small>
        </li>
      ))}
    </ul>
  </div>
);

/** The price per unit and the discount, which add up to the total below. */
function Price({ order: { by, fullPrice, free, num, money } }: { order: Order }) {
  // The discount is not sent but worked out: 3 units at 2000 with 5000 paid give 6000 - 5000 =
  // 1000. At 0 or below, its row is left out.
  const off = fullPrice * num - money;
  // A buyer with free above 0 reads "official_subsidy" beside the discount; the companion of the
  // same order reads "order_sale".
  return (
    <>
      <p className={rows.row}>
        {R.string("order_fee")}
        <span className={rows.value}>
          <NumText>
            {formatCoins(fullPrice)} x {num}
          </NumText>
        </span>
      </p>
      {off > 0 && (
        <p className={rows.row}>
          {R.string("order_preferential")}
          <small className={rows.mark}>{R.string(by === "buyer" && free > 0 ? "official_subsidy" : "order_sale")}</small>
          <span className={rows.value}>
            <NumText>-{formatCoins(off)}</NumText>
          </span>
        </p>
      )}
    </>
  );
}
