import { observer } from "mobx-react-lite";
import { useEffect } from "react";
import type { GameResponse } from "../../../../../wire/cards";
import type { UnknownFields } from "../../../../../wire/replies";
import { toInt, toText } from "../../../../base/read";
import type { MessageContent } from "../../../../link/im/MessageContent";
import css from "../cards.module.css";
import { applyInvitationAnswer, type InvitationAnswer } from "./invitation";

export const place = "row";

export const read = ({ rid, value }: UnknownFields<GameResponse>): InvitationAnswer => ({
  rid: toText(rid),
  state: toInt(value),
});

/** A notice that an invitation was answered. Also updates the invitation, as this phone may be new or have been off. */
export const View = observer(function ResponseNotice({ data, message }: { data: InvitationAnswer; message: MessageContent }) {
  useEffect(() => {
    if (!message.inlineExtra) applyInvitationAnswer(message, data).catch(reportError);
  }, [message]);
  return <p className={css.notice}>{message.content}</p>;
});
