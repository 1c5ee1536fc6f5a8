/*
 * Draws the current order of a chat: its facts, its gifts and buttons for the next steps. The
 * order comes in as a prop, while a tapped step runs through the model's `act`, and the model's
 * reload brings the changed order back here. Other taps leave the model aside and open the order's
 * details or the gift panel through a manager.
 */
import { observer } from "mobx-react-lite";
import { getManager } from "../../base/managers";
import { imageUrl } from "../../base/media/imageUrl";
import { formatOrderTime } from "../../base/words/times";
import { Button } from "../../kit/controls/Button";
import { giftPictureUrl } from "../../kit/gift/giftPictureUrl";
import { NumText } from "../../kit/marks/NumText";
import { type ChatOrderAction, orderActionsInChat } from "../../kit/orders/orderActions";
import { orderTurnText } from "../../kit/orders/orderTurnText";
import { serviceTypeName } from "../../kit/orders/serviceTypeName";
import { CachedNetworkImage } from "../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../kit/pictures/Picture";
import type { ChatOrder } from "./barApi";
import { GiftCount } from "./GiftCount";
import { hasTwoRows } from "./hasTwoRows";
import { mayAddGifts } from "./mayAddGifts";
import css from "./OrderBar.module.css";
import type { OrderBarModel } from "./OrderBarModel";
import { R } from "./R";

/**
 * `satisfies` makes the compiler demand a label for each action, and `as const` keeps the keys
 * literal, so that `R.string` gets exact names.
 */
const labels = {
  accept: "chat_confirm",
  reject: "chat_reject",
  service_god: "chat_start",
  service_complete: "chat_done",
  refund: "chat_application_for_refund",
  appeal: "chat_complain",
  refund_accept: "chat_accept_refund",
  refund_reject: "chat_reject_refund",
  evaluate: "chat_evaluate",
} as const satisfies Record<ChatOrderAction, string>;

/** An order in short, with the user's next steps. */
export const OrderBar = observer(function OrderBar({ model, order }: { model: OrderBarModel; order: ChatOrder }) {
  const { gifts } = order;
  const more = mayAddGifts(order) && <More order={order} />;
  // The button that adds gifts appears in one place at most. With two rows and at least one gift
  // it moves to the lower row, beside the actions. With two rows and no gifts, or with a single
  // row, it stays in the upper one.
  const isBelow = hasTwoRows(order);
  return (
    <>
      <div className={css.row}>
        <Facts order={order} />
        {gifts.length > 0 && <Gifts of={gifts} />}
        {!(isBelow && gifts.length) && more}
        {!isBelow && <Acts model={model} order={order} />}
      </div>
      {isBelow && (
        <div className={css.below}>
          <Acts model={model} order={order} />
          {gifts.length > 0 && more}
        </div>
      )}
    </>
  );
});

const Facts = observer(function Facts({ order }: { order: ChatOrder }) {
  // The time and the count show together or not at all: if `begin` or `num` is 0, the expression
  // is false and React draws nothing.
  const { id, begin, num, skill, state } = order;
  // An empty name for the service type also drops the brackets, so the line is then just the
  // skill's name.
  const way = serviceTypeName(skill.type);
  // In these two states the text for a running order goes directly in front of the turn text.
  const isServed = state === "service_accept" || state === "service_time";
  return (
    <button type="button" className={css.facts} onClick={() => getManager("order").openOrderDetail(id)}>
      <span className={css.skill}>
        <CachedNetworkImage imageUrl={imageUrl(skill.icon, "!cover375")} width={40} />
      </span>
      <span className={css.words}>
        <b>
          <NumText>{begin > 0 && num > 0 && `${formatOrderTime(begin)} ${num}${R.string("order_times")}`}</NumText>
        </b>
        <small>{skill.name + (way && `[${way}]`)}</small>
        <small className={css.turn}>{(isServed ? R.string("order_running") : "") + orderTurnText(order)}</small>
      </span>
    </button>
  );
});

/**
 * The gift's id is the list key, so an order must not list the same id twice.
 */
const Gifts = ({ of: gifts }: { of: ChatOrder["gifts"] }) => (
  <ul className={css.gifts}>
    {gifts.map(({ id, num, name }) => (
      <li key={id}>
        <CachedNetworkImage imageUrl={giftPictureUrl(id)} width={28} alt={name} />
        <GiftCount>{num}</GiftCount>
      </li>
    ))}
  </ul>
);

const More = ({ order: { id } }: { order: ChatOrder }) => (
  <button
    type="button"
    className={css.more}
    data-small
    aria-label={R.string("add_gift")}
    onClick={() => getManager("gift").showOrderGiftPanel({ oid: id })}
  >
    <Picture src={R.imagePath("order_gift.png")} width={18} />
  </button>
);

/**
 * All buttons share one `act`, so its busy state belongs to the whole row and not to the tapped
 * button.
 */
const Acts = observer(function Acts({ model: { act }, order }: { model: OrderBarModel; order: ChatOrder }) {
  const acts = orderActionsInChat(order);
  return (
    <div className={css.acts}>
      {acts.map((word, index) => {
        // The last action is the main one, so the order of the list matters. For "refund
        // service_complete" the index 1 is main and "refund" is plain. A single action has the
        // index 0 and is main too.
        const isMain = index === acts.length - 1;
        return (
          <Button key={word} kind={isMain ? "main" : "plain"} busy={isMain && act.busy} onTap={() => act.run(word)}>
            {R.string(labels[word])}
          </Button>
        );
      })}
    </div>
  );
});
