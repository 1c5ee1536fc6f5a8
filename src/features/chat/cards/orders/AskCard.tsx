import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import type { OrderExtra } from "../../../../../wire/cards";
import type { Serial } from "../../../../../wire/questions";
import type { Words } from "../../../../../wire/replies";
import { eventCenter } from "../../../../base/events";
import { getManager, hasManager } from "../../../../base/managers";
import { fromJson, toBool, toInt, toMap, toSerial } from "../../../../base/read";
import { Attempt } from "../../../../kit/loading/Attempt";
import { Picture } from "../../../../kit/pictures/Picture";
import { keepAnswer } from "../../../../link/im/keepAnswer";
import type { MessageContent } from "../../../../link/im/MessageContent";
import { Answers } from "../parts/Answers";
import css from "../parts/parts.module.css";
import { Tap } from "../parts/Tap";
import { R } from "../R";
import { answerToOrder, decideOrder, learnAnswer, type Verdict, verdictOn } from "./orderAnswers";

export const read = ({ id, dialog }: Words<OrderExtra>) => (toInt(dialog) > 0 && toSerial(id)) || undefined;

/** What was answered once holds, whatever became of the order. */
function keptIn({ inlineExtra }: MessageContent): Verdict | undefined {
  const { result, ok } = toMap(fromJson(inlineExtra));
  return toInt(result, -1) >= 0 ? { result: toInt(result), ok: toBool(ok) } : undefined;
}

/** Somebody asks whether an order may begin. */
export const View = observer(function AskCard({ data: order, message }: { data: Serial; message: MessageContent }) {
  const [answer] = useState(() => new Attempt((accepts: boolean) => decideOrder(message, order, accepts)));
  const kept = keptIn(message);
  const { result, ok } = kept ?? verdictOn(order, message);
  const own = kept ? undefined : answerToOrder(order, message);
  useEffect(() => {
    if (own) keepAnswer(message.messageId, own).catch(reportError);
  }, [message, own]);
  const isOpen = !kept && !own && message.messageDirection === "RECEIVE";
  useEffect(() => {
    if (!isOpen) return;
    const shown = new AbortController();
    const learn = () => void learnAnswer(order).catch(() => {}); // the buttons stay
    learn();
    eventCenter.addListener("Order.Change", learn, shown.signal);
    return () => shown.abort();
  }, [order, isOpen]);
  return (
    <>
      <Tap
        className={css.text}
        onTap={hasManager("order", "openOrderDetail") && (() => getManager("order").openOrderDetail(order))}
      >
        {message.content}
      </Tap>
      {result === 1 && (
        <Answers no={R.string("chat_reject")} yes={R.string("chat_agree")} busy={answer.busy} onAnswer={answer.run} />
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
