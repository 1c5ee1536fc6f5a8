import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { type VoteExtra, votes } from "../../../../../wire/cards";
import type { Words } from "../../../../../wire/replies";
import { fromJson, oneOf, toMap, toText } from "../../../../base/read";
import { Attempt } from "../../../../kit/loading/Attempt";
import type { MessageContent } from "../../../../link/im/MessageContent";
import { Answers } from "../parts/Answers";
import css from "../parts/parts.module.css";
import { R } from "../R";
import { judgeAnswer, learnVote } from "./judgeAnswer";

export const read = ({ sid }: Words<VoteExtra>) => toText(sid);

/** Asks how the help was. */
export const View = observer(function VoteCard({ data: sid, message }: { data: string; message: MessageContent }) {
  const [vote] = useState(() => new Attempt((isGood: boolean) => judgeAnswer(message, sid, isGood)));
  useEffect(() => {
    if (!message.inlineExtra) learnVote(message).catch(() => {}); // the buttons stay
  }, [message]);
  const ok = oneOf(votes, toMap(fromJson(message.inlineExtra)).ok);
  return (
    <>
      <p>{R.string("please_evaluate_our_service")}</p>
      {ok ? (
        <p className={css.result}>{R.string(ok === "yes" ? "you_have_evaluate_satisfied" : "you_have_evaluate_not_satisfied")}</p>
      ) : (
        <Answers no={R.string("chat_not_satisfied")} yes={R.string("chat_satisfied")} busy={vote.busy} onAnswer={vote.run} />
      )}
    </>
  );
});
