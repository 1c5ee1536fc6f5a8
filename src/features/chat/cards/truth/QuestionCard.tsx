import { observer } from "mobx-react-lite";
import { useState } from "react";
import { type TruthQuestion, truthMessageTypes } from "../../../../../wire/im";
import type { UnknownFields } from "../../../../../wire/replies";
import { fromJson, oneOf, toObject, toText } from "../../../../base/read";
import { AsyncAction } from "../../../../kit/loading/AsyncAction";
import type { MessageContent } from "../../../../link/im/MessageContent";
import { tapOnlyProps } from "../../../../toolkit/pressable";
import { R } from "../R";
import { answerTruthQuestion } from "./answerTruthQuestion";
import css from "./truth.module.css";

/** Reads the question. Each answer keeps the letter of its field, even if an earlier field is empty. */
export function read({ type, answer1, answer2, answer3, answer4 }: UnknownFields<TruthQuestion>) {
  const texts = [answer1, answer2, answer3, answer4].map((text) => toText(text));
  return {
    kind: oneOf(truthMessageTypes, type, "true_word_normal"),
    answers: texts.flatMap((text, at) => (text ? { letter: "ABCD"[at], text } : [])),
  };
}

interface Props {
  data: ReturnType<typeof read>;
  message: MessageContent;
}

/** A truth question with its answers to choose from. */
export const View = observer(function QuestionCard({ data: { kind, answers }, message }: Props) {
  const [choose] = useState(() => new AsyncAction((chosen: string) => answerTruthQuestion(message, kind, chosen)));
  const { answer: given } = toObject(fromJson(message.inlineExtra));
  return (
    <>
      <p className={css.said}>
        <b className={css.badge}>{R.string(kind === "true_word_normal" ? "true_word_string" : "private_word_string")}</b>
        {message.content}
      </p>
      {answers.map(({ letter, text }) => {
        const whole = `${letter}.${text}`;
        return (
          <button
            key={letter}
            type="button"
            className={css.answer}
            aria-pressed={given === whole}
            aria-disabled={given !== undefined}
            onClick={() => choose.run(whole)}
            {...tapOnlyProps}
          >
            {letter}. {text}
          </button>
        );
      })}
    </>
  );
});
