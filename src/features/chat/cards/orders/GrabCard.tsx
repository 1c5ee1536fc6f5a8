/*
 * Shows an open order with its category, buyer and time, and lets the user claim it with a tap
 * anywhere on the card. What the user did and how the order stands are read from the message
 * through grabStateOf, where 0 means open. Showing the card checks an open order with the server,
 * and a tap runs grabOrder; both store their result in the message. The rid separates two kinds of
 * offer: a positive one belongs to a room, others are claimed directly.
 */
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import type { OpenOrderExtra } from "../../../../../wire/cards";
import type { UnknownFields } from "../../../../../wire/replies";
import { toInt, toSerial, toText } from "../../../../base/read";
import { formatDate } from "../../../../base/words/times";
import { AsyncAction } from "../../../../kit/loading/AsyncAction";
import { TitleBadge } from "../../../../kit/marks/TitleBadge";
import { AgeChip } from "../../../../kit/people/AgeChip";
import { Avatar } from "../../../../kit/people/Avatar";
import { Picture } from "../../../../kit/pictures/Picture";
import type { MessageContent } from "../../../../link/im/MessageContent";
import { R } from "../R";
import { CategoryIcon } from "./CategoryIcon";
import { grabOrder, grabStateOf, refreshGrabState } from "./grabOrder";
import css from "./orders.module.css";

export const place = "row";

/**
 * Indexed by the order's state. State 0 has no entry, and neither has a state above 3, so for
 * these the label depends on whether the user has tapped.
 */
const labels = [undefined, "chat_has_timeout", "chat_has_overed", "chat_has_overed"] as const;

export function read(extra: UnknownFields<OpenOrderExtra>) {
  // The dots are part of the key names: the extra is flat, not nested. Without a serial there is
  // nothing to claim, so there is no card; other fields may be empty.
  const id = toSerial(extra["order.id"]);
  if (!id) return undefined;
  return {
    id,
    category: toText(extra["order.category"]),
    description: toText(extra["order.description"]),
    icon: toText(extra["order.icon"]),
    cid: toText(extra["order.cid"]),
    time: toInt(extra["order.dateline"]),
    rid: toInt(extra["room.rid"]),
    room: toText(extra["room.name"]),
    who: {
      icon: toText(extra["profile.icon"]),
      name: toText(extra["profile.name"]),
      title: toInt(extra["profile.title"]),
      age: toInt(extra["profile.age"]),
      sex: toInt(extra["profile.sex"]),
    },
  };
}

interface Props {
  data: NonNullable<ReturnType<typeof read>>;
  message: MessageContent;
}

/** An order that companions may take: directly, or in the room of the buyer. */
export const View = observer(function GrabCard({ data, message }: Props) {
  const { id, category, description, icon, cid, time, rid, room, who } = data;
  const { clicked, state } = grabStateOf(message);
  const [go] = useState(() => new AsyncAction(() => grabOrder(message, id, rid)));
  useEffect(() => {
    // A state above 0 is final for this card and is not asked for again. Cards shown together call
    // this at nearly the same time, and refreshGrabState joins them into one request.
    if (!state) refreshGrabState(message, id).catch(() => {}); // after a failure, a tap checks the state again
  }, [message, id]);
  // After a tap with state 0, an offer with rid 0 counts as done, but one with rid 8 does not,
  // because another tap can still lead into the room.
  const isDone = state > 0 || (rid <= 0 && clicked);
  const label = labels[state] ?? (clicked ? "has_quickly_scramble" : "waite_quickly_scramble");
  // The button stays enabled when the order is done: a tap then shows the toast from grabOrder
  // without a new claim.
  return (
    <button type="button" className={css.card} aria-busy={go.busy} onClick={() => go.run()}>
      <span className={css.header}>
        <b>{R.string(label)}</b>
        <span className={css.kind}>
          {rid <= 0 && <Picture src={R.imagePath("power.png")} width={13} />}
          {rid > 0 ? `${R.string("chat_room")}：${room}` : R.string("speediness_order")}
        </span>
      </span>
      <span className={css.body}>
        <CategoryIcon icon={icon} cid={cid} size={56} />
        <span className={css.words}>
          <b>{category}</b>
          <small>{description}</small>
        </span>
        <Picture src={R.imagePath(isDone ? "order_q2.png" : "order_q1.png")} width={36} />
      </span>
      <span className={css.footer}>
        <Avatar icon={who.icon} size={30} />
        <span className={css.name}>{who.name}</span>
        <TitleBadge title={who.title} />
        {who.age > 0 && <AgeChip sex={who.sex || 2} age={who.age} />}
        <time>{formatDate(time)}</time>
      </span>
    </button>
  );
});
