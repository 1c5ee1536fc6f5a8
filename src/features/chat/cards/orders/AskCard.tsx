/*
 * Shows the text of an order request and below it either the two answer buttons or the answer
 * given. The answer stored in the message wins; without it, the card uses what orderAnswers knows
 * about the order. An answer found only there is written into the message, so that it lasts. While
 * there is none, a received request loads the order's state at once and again on each
 * "Order.Change".
 */
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import type { OrderExtra } from "../../../../../wire/cards";
import type { UnknownFields } from "../../../../../wire/replies";
import type { Serial } from "../../../../../wire/requestSchema";
import { eventCenter } from "../../../../base/events";
import { getManager } from "../../../../base/managers";
import { fromJson, toBool, toInt, toObject, toSerial } from "../../../../base/read";
import { AsyncAction } from "../../../../kit/loading/AsyncAction";
import { Picture } from "../../../../kit/pictures/Picture";
import type { MessageContent } from "../../../../link/im/MessageContent";
import { saveMessageAnswer } from "../../../../link/im/saveMessageAnswer";
import css from "../parts/parts.module.css";
import { TappableBox } from "../parts/TappableBox";
import { YesNoButtons } from "../parts/YesNoButtons";
import { R } from "../R";
import { answerOrderRequest, currentOrderAnswer, type OrderAnswer, refreshOrderState, storedOrderAnswer } from "./orderAnswers";

/**
 * A positive `dialog` marks a request that needs an answer: { id: 5, dialog: 1 } gives "5", while
 * dialog 0 gives undefined.
 */
export const read = ({ id, dialog }: UnknownFields<OrderExtra>) => (toInt(dialog) > 0 && toSerial(id)) || undefined;

/** The user's answer as stored in the message. Later changes of the order do not affect it. */
function keptIn({ inlineExtra }: MessageContent): OrderAnswer | undefined {
  const { result, ok } = toObject(fromJson(inlineExtra));
  // The fallback -1 tells a missing result from a stored 0, which counts as an answer.
  return toInt(result, -1) >= 0 ? { result: toInt(result), ok: toBool(ok) } : undefined;
}

/** Asks the buyer whether the order may begin. */
export const View = observer(function AskCard({ data: order, message }: { data: Serial; message: MessageContent }) {
  const [answer] = useState(() => new AsyncAction((accepts: boolean) => answerOrderRequest(message, order, accepts)));
  const kept = keptIn(message);
  const { result, ok } = kept ?? currentOrderAnswer(order, message);
  // Undefined once the message holds an answer, so the effect below does not save it again.
  const own = kept ? undefined : storedOrderAnswer(order, message);
  useEffect(() => {
    if (own) saveMessageAnswer(message.messageId, own).catch(reportError);
  }, [message, own]);
  // Only the receiver can answer, so the sender's own copy does not follow the order.
  const isOpen = !kept && !own && message.messageDirection === "RECEIVE";
  useEffect(() => {
    if (!isOpen) return;
    const shown = new AbortController();
    const learn = () => void refreshOrderState(order).catch(() => {}); // after a failure the buttons stay
    // The event tells only of later changes, so the first state must be asked for here. The signal
    // removes the listener when the card goes away or an answer is found.
    learn();
    eventCenter.addListener("Order.Change", learn, shown.signal);
    return () => shown.abort();
  }, [order, isOpen]);
  // Result 1 shows the buttons and 2 the outcome. With any other result only the text remains,
  // which still opens the order.
  return (
    <>
      <TappableBox className={css.text} onTap={() => getManager("order").openOrderDetail(order)}>
        {message.content}
      </TappableBox>
      {result === 1 && (
        <YesNoButtons no={R.string("chat_reject")} yes={R.string("chat_agree")} busy={answer.busy} onAnswer={answer.run} />
      )}
      {result === 2 && (
        <p className={css.result}>
          {ok && <Picture src={R.imagePath("chat_confirm_on.png")} width={16} />}
          {R.string(ok ? "you_has_agreed" : "you_has_rejected")}
        </p>
      )}
    </>
  );
});
