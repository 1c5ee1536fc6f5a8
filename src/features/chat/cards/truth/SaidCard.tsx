import { observer } from "mobx-react-lite";
import { type TruthQuestion, truthMessageTypes } from "../../../../../wire/im";
import type { UnknownFields } from "../../../../../wire/replies";
import { oneOf } from "../../../../base/read";
import type { MessageContent } from "../../../../link/im/MessageContent";
import { R } from "../R";
import css from "./truth.module.css";

export const read = ({ type }: UnknownFields<TruthQuestion>) => oneOf(truthMessageTypes, type, "true_word_answer");

/** An open truth question, or an answer. */
export const View = observer(function SaidCard({
  data: kind,
  message,
}: {
  data: TruthQuestion["type"];
  message: MessageContent;
}) {
  return (
    <p className={css.said}>
      <b className={css.badge} data-kind={kind}>
        {R.string(kind === "true_word_open" ? "chat_open" : "chat_answer")}
      </b>
      {message.content}
    </p>
  );
});
