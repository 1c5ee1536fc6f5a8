/*
 * Turns one listed order into a row with its state, time, money and the buttons that fit the
 * state. The service's text `words` steers most of this: it is compared with fixed texts to choose
 * the buttons, and looked up in two string arrays to word the money line. Taps are passed on to
 * the managers of orders and of personal data.
 */
import { useId } from "react";
import { getManager } from "../../../base/managers";
import { formatDate } from "../../../base/words/times";
import { Button } from "../../../kit/controls/Button";
import { StarWidget } from "../../../kit/controls/StarWidget";
import { NumText } from "../../../kit/marks/NumText";
import { R as Orders } from "../../../kit/orders/R";
import { serviceTypeName } from "../../../kit/orders/serviceTypeName";
import { Avatar } from "../../../kit/people/Avatar";
import { Coins } from "../parts/Coins";
import { R } from "../R";
import type { ListedOrder, OrderDirection } from "./listsApi";
import css from "./OrderItem.module.css";

// the service describes the state of a listed order only by these texts
const waits = "待评价";
const isOver = "已完成";
/**
 * Not compared with `words`: `moneyInWords` returns it, and the row recognises it again to mark
 * the sum as money that went back.
 */
const isRefunded = "已退款";

/**
 * Without a start time or a count the list is empty, and so is the line. An empty unit drops its
 * suffix as well, so that only the date and the count remain.
 */
const whenOf = ({ begin, num, unit }: ListedOrder) =>
  begin > 0 && num > 0
    ? [formatDate(begin), `${num}${R.string("order_times")}${unit && unit + R.string("order_per_times")}`]
    : [];

/** Whether the order is paid or refunded. Empty if no money is involved, or if the state is newer than this app. */
function moneyInWords({ isPaid, money, words }: ListedOrder): string {
  // For these states an unpaid order counts as "not paid" only if it costs something: 1500 cents
  // give that text, 0 gives none.
  if (R.array("order_succ_type").includes(words)) {
    if (isPaid) return R.string("order_has_paid");
    return money > 0 ? Orders.string("not_paid") : "";
  }
  // An order that failed before it was paid has nothing to give back, so its line stays empty.
  return isPaid && R.array("order_failed_type").includes(words) ? isRefunded : "";
}

/** A row in a list of orders. A tap on the picture opens the other side's profile, any other tap the order. */
export function OrderItem({ row, side }: { row: ListedOrder; side: OrderDirection }) {
  const { oid, id, words, skill, type, isPaid, money, other, way, stars } = row;
  const orders = getManager("order");
  // The sum is drawn only if this text is not empty and the order is paid, so "not paid" stands
  // alone. Cents become coins with one decimal: 1500 is shown as 15.0.
  const became = moneyInWords(row);
  // A prefix for the ids by which the button for the whole row refers to the state, time and
  // money. Fixed ids would repeat in each row, and a screen reader could read out the facts of
  // another order.
  const facts = useId();
  return (
    <article className={css.row}>
      <button
        type="button"
        data-whole="row"
        aria-label={`${other.name} ${skill}`}
        aria-describedby={`${facts}state ${facts}time ${facts}money`}
        onClick={() => orders.openOrderDetail(oid)}
      />
      <button
        type="button"
        className={css.face}
        aria-label={R.string("person_page", other.name)}
        onClick={() => getManager("personaldata").openImageScreen(other.uid)}
      >
        <Avatar icon={other.icon} size={60} />
      </button>
      <div className={css.facts}>
        <p className={css.title}>
          <b>{skill}</b>
          <small>{serviceTypeName(type) && `[${serviceTypeName(type)}]`}</small>
          <span id={`${facts}state`} data-waits={words === waits}>
            {words}
          </span>
        </p>
        <p id={`${facts}time`} className={css.when}>
          {whenOf(row).map((part) => (
            <NumText key={part}>{part}</NumText>
          ))}
        </p>
        <p id={`${facts}money`} className={css.money}>
          {became && isPaid && (
            <b data-back={became === isRefunded}>
              <Coins>{(money / 100).toFixed(1)}</Coins>
            </b>
          )}
          {became}
        </p>
      </div>
      <div className={css.end}>
        {stars > 0 && <StarWidget key={stars} value={stars} label={R.string("order_evaluate")} size={16} />}
        {words === waits && <Button onTap={() => orders.openEvaluate(id)}>{R.string("order_evaluate")}</Button>}
        {words === isOver && side === "sent" && (
          <Button kind="tint" onTap={() => orders.openOrderScreen({ uid: other.uid, cid: way })}>
            {R.string("order_again")}
          </Button>
        )}
      </div>
    </article>
  );
}
