import { observer } from "mobx-react-lite";
import { type ReactNode, useState } from "react";
import { isTrustedSender } from "../../../wire/houseAccounts";
import { toInt, toText } from "../../base/read";
import { type CardPlace, cardOf, extraOf } from "../../link/im/cards";
import type { MessageContent } from "../../link/im/MessageContent";
import { ErrorBoundary } from "../../toolkit/ErrorBoundary";
import { parseInAppLink } from "../web/parseInAppLink";
import css from "./MessageCard.module.css";

interface Props {
  message: MessageContent;
  /** Draws the row around the content, with or without a bubble and sender. */
  children(content: ReactNode, place: CardPlace): ReactNode;
}

/** The content of a message: the card of its type, or its text if there is none or it throws an error. */
export const MessageCard = observer(function MessageCard({ message, children }: Props) {
  const [broken, setBroken] = useState<unknown>();
  const card = cardOf(message);
  if (!card || card.View === broken) return children(<Text message={message} />, "bubble");
  const onError = (error: unknown) => {
    reportError(error);
    setBroken(() => card.View);
  };
  return children(
    <ErrorBoundary onError={onError}>
      <card.View data={card.data} message={message} own={message.messageDirection !== "RECEIVE"} />
    </ErrorBoundary>,
    card.place ?? "bubble",
  );
});

/** The link of a message. Only from system accounts, as it opens pages in the app under any title. */
const linkOf = (message: MessageContent) => (isTrustedSender(toInt(message.senderId)) ? toText(extraOf(message).url) : "");

const Text = observer(function Text({ message }: { message: MessageContent }) {
  const open = parseInAppLink(linkOf(message));
  if (!open) return <p className={css.text}>{message.content}</p>;
  return (
    <button type="button" className={css.text} onClick={open}>
      {message.content}
    </button>
  );
});
