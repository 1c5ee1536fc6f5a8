/*
 * Turns an order's data into a card with title, service, time and either a price or the order's
 * state. `read` does all the deciding, from whose order it is to how the price is worked out, and
 * View only lays out the texts. The same notice serves both sides: a positive `god` gives the
 * title of a received order, otherwise that of an invitation. A tap opens the order's details.
 */
import { observer } from "mobx-react-lite";
import type { OrderNoticeExtra } from "../../../../../wire/cards";
import type { OrderState } from "../../../../../wire/orders";
import type { UnknownFields } from "../../../../../wire/replies";
import { getManager } from "../../../../base/managers";
import { Util } from "../../../../base/phone/Util";
import { oneOf, toInt, toObject, toSerial, toText } from "../../../../base/read";
import { formatOrderTime } from "../../../../base/words/times";
import { Avatar } from "../../../../kit/people/Avatar";
import type { MessageContent } from "../../../../link/im/MessageContent";
import { TappableBox } from "../parts/TappableBox";
import { R } from "../R";
import { CategoryIcon } from "./CategoryIcon";
import css from "./orders.module.css";

export const place = "row";

/** The states that have a label, in the order of `chat_message_status_array`. A new order ("sent") has none. */
const states = ["cancel", "timeout", "reject", "service_complete", "sent"] as const satisfies readonly OrderState[];

/** Formats cents as the app shows money: 1200 is "12.0". */
const amountOf = (cents: number) => (cents % 100 ? `${cents / 100}` : (cents / 100).toFixed(1));

export function read(
  { id, god, config, user, type }: UnknownFields<OrderNoticeExtra & { type: string }>,
  { content = "" }: MessageContent,
) {
  const serial = toSerial(id);
  // skips other messages of these accounts: texts, links and requests to begin an order have their own cards
  if (!serial || (type && !config)) return undefined;
  // A notice may come without a config. Its fields then count as missing, which leaves a card with
  // a title but no time, price or label.
  const order: UnknownFields<OrderNoticeExtra["config"]> = toObject(config);
  const state = oneOf(states, order.state);
  const [begin, num] = [toInt(order.begin_time), toInt(order.num)];
  const isMine = toInt(god) > 0;
  const isFull = toInt(order.version) > 0;
  // A full order brings its total, to which the subsidy is added. Otherwise the total is the unit
  // price times the count: 500 * 3 = 1500 cents, which amountOf turns into "15.0".
  const price = isFull ? toInt(order.money) + toInt(order.money_subsidy) : toInt(order.price) * num;
  // In these states the title for a received order stands alone. In other cases the message's text
  // follows it, as in "邀约: 去转人工服务".
  const isShort = isMine && (state === "sent" || state === "timeout" || state === "reject");
  // `begin` is set to 0 without a count, which hides the line with time and count. `amount` is
  // filled only for "sent", and the label is looked up by position, so `states` must keep the
  // order of the string array.
  return {
    id: serial,
    title: R.string(isMine ? "chat_order" : "chat_invite") + (isShort ? "" : `: ${content}`),
    name: toText(order.name),
    icon: toText(order.icon),
    cid: toText(order.cid),
    begin: num > 0 ? begin : 0,
    count: `${num} ${toText(order.uint)}`,
    amount: state === "sent" ? amountOf(price) + Util.coin : "",
    label: state && R.array("chat_message_status_array")[states.indexOf(state)],
    face: toText(toObject(user).icon),
  };
}

/** A notice about an order that the user has placed, or received as a companion. */
export const View = observer(function NoticeCard({ data }: { data: NonNullable<ReturnType<typeof read>> }) {
  const { id, title, name, icon, cid, begin, count, amount, label, face } = data;
  // A price takes the place of the label, together with the words for accepting. These are plain
  // text: the whole card is one tap target, and accepting happens on the order's own screen.
  return (
    <TappableBox className={css.card} onTap={() => getManager("order").openOrderDetail(id)}>
      <span className={css.header}>
        <b>{title}</b>
      </span>
      <span className={css.body}>
        <Avatar icon={face} size={56} />
        <span className={css.words}>
          <b>
            <CategoryIcon icon={icon} cid={cid} size={20} />
            {name}
          </b>
          <small>{begin > 0 && `${formatOrderTime(begin)}  ${count}`}</small>
        </span>
        {amount ? (
          <span className={css.offer}>
            {amount}
            <span>{R.string("chat_accept_order")}</span>
          </span>
        ) : (
          label
        )}
      </span>
    </TappableBox>
  );
});
