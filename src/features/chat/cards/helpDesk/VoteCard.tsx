/*
 * Asks for a rating with two buttons, and shows the given rating in their place once the message
 * holds one. The message's inlineExtra is the only source for this choice: both judgeAnswer and
 * refreshVote write `ok` there, and the card reads it back on render.
 */
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { type HelpRatingExtra, helpRatings } from "../../../../../wire/cards";
import type { UnknownFields } from "../../../../../wire/replies";
import { fromJson, oneOf, toObject, toText } from "../../../../base/read";
import { AsyncAction } from "../../../../kit/loading/AsyncAction";
import type { MessageContent } from "../../../../link/im/MessageContent";
import css from "../parts/parts.module.css";
import { YesNoButtons } from "../parts/YesNoButtons";
import { R } from "../R";
import { judgeAnswer, refreshVote } from "./judgeAnswer";

export const read = ({ sid }: UnknownFields<HelpRatingExtra>) => toText(sid);

/** Asks the user to rate the help. */
export const View = observer(function VoteCard({ data: sid, message }: { data: string; message: MessageContent }) {
  const [vote] = useState(() => new AsyncAction((isGood: boolean) => judgeAnswer(message, sid, isGood)));
  useEffect(() => {
    // A message that already has a stored answer needs no request. Without one, the rating may
    // still exist on the server.
    if (!message.inlineExtra) refreshVote(message).catch(() => {}); // after a failure the buttons stay
  }, [message]);
  // Only a value listed in helpRatings counts as a rating; with anything else the buttons are
  // shown.
  const ok = oneOf(helpRatings, toObject(fromJson(message.inlineExtra)).ok);
  return (
    <>
      <p>{R.string("please_evaluate_our_service")}</p>
      {ok ? (
        <p className={css.result}>{R.string(ok === "yes" ? "you_have_evaluate_satisfied" : "you_have_evaluate_not_satisfied")}</p>
      ) : (
        <YesNoButtons no={R.string("chat_not_satisfied")} yes={R.string("chat_satisfied")} busy={vote.busy} onAnswer={vote.run} />
      )}
    </>
  );
});
