import { toText } from "../../../../base/read";
import type { MessageContent } from "../../../../link/im/MessageContent";
import { R } from "../R";
import css from "./truth.module.css";

export const read = ({ type }: { readonly type?: unknown }) => toText(type);

/** An open question, or an answer. */
export const View = ({ data: kind, message }: { data: string; message: MessageContent }) => (
  <p className={css.said}>
    <b className={css.badge} data-kind={kind}>
      {R.string(kind === "true_word_open" ? "chat_open" : "chat_answer")}
    </b>
    {message.content}
  </p>
);
