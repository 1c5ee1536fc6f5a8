import { extraKinds, type OrderExtra } from "../../../../wire/cards";
import type { UnknownFields } from "../../../../wire/replies";
import type { Serial } from "../../../../wire/requestSchema";
import { getManager } from "../../../base/managers";
import { oneOf, toSerial } from "../../../base/read";
import type { MessageContent } from "../../../link/im/MessageContent";
import css from "./cards.module.css";
import { R } from "./R";

interface Happening {
  text: string;
  /** The order that the notice is about, if any. */
  order: Serial;
}

export const place = "row";

export function read(
  extra: UnknownFields<OrderExtra>,
  { type, content, messageDirection }: MessageContent,
): Happening | undefined {
  const who = messageDirection === "RECEIVE" ? "chat_adversary" : "chat_yourself";
  const recall = type === "rcnotify" && R.string(who) + R.string("recalled_a_msg");
  // a newer app may send an unknown type: only its name can be shown
  const text = recall || (type === "info" ? content : type);
  return text ? { text, order: oneOf(extraKinds, extra.type) === "order" ? toSerial(extra.id) : "" } : undefined;
}

/** A notice without a sender, such as a recalled message. */
export function View({ data: { text, order } }: { data: Happening }) {
  if (!order) return <p className={css.notice}>{text}</p>;
  return (
    <button type="button" className={css.notice} onClick={() => getManager("order").openOrderDetail(order)}>
      {text}
    </button>
  );
}
