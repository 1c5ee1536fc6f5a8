/*
 * Shows the help desk's automatic answer and turns the topics from the message's extra into
 * buttons below it. A tap passes the topic's id and subject to sendHelpDeskQuestion, with the
 * message's targetId as the service to ask. The card keeps no result itself: the question and its
 * answer reach the chat as messages of their own.
 */
import { observer } from "mobx-react-lite";
import { useState } from "react";
import type { TopicsExtra } from "../../../../../wire/cards";
import type { UnknownFields } from "../../../../../wire/replies";
import { toInt, toItems, toText } from "../../../../base/read";
import { AsyncAction } from "../../../../kit/loading/AsyncAction";
import type { MessageContent } from "../../../../link/im/MessageContent";
import { tapOnlyProps } from "../../../../toolkit/pressable";
import { R } from "../R";
import css from "./helpDesk.module.css";
import { sendHelpDeskQuestion } from "./sendHelpDeskQuestion";

export const read = ({ list }: UnknownFields<TopicsExtra>) =>
  toItems(list, ({ id, subject }) => {
    const topic = { id: toInt(id), subject: toText(subject) };
    // Both parts are needed, the id for the request and the subject for the button and the
    // question's text. Of [7, { id: 0 }, { id: "12", subject: "退款" }] only topic 12 remains.
    return topic.id > 0 && topic.subject ? topic : undefined;
  });

/** An automatic answer, with frequent questions below it. */
export const View = observer(function TopicsCard({ data, message }: { data: ReturnType<typeof read>; message: MessageContent }) {
  // One action serves all topics, so a running question disables every button. It is held in state
  // because a new action on each render would lose `busy`.
  const [ask] = useState(
    () => new AsyncAction((id: number, subject: string) => sendHelpDeskQuestion(message.targetId, id, subject)),
  );
  return (
    <>
      <p className={css.text}>{message.content}</p>
      {data.length > 0 && <h3 className={css.title}>{R.string("hot_problem_recommend")}</h3>}
      {data.map(({ id, subject }, at) => (
        <button
          key={at}
          type="button"
          className={css.topic}
          disabled={ask.busy}
          onClick={() => ask.run(id, subject)}
          {...tapOnlyProps}
        >
          {subject}
        </button>
      ))}
    </>
  );
});
