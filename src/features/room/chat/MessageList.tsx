/*
 * Connects `PublicChatModel` to the page: its rows go to a `ChatList`, its welcomes to the
 * banners, and the caller's children in between. Rows are drawn only while the room's config
 * displays messages.
 */
import { observer } from "mobx-react-lite";
import { type ReactNode, useState } from "react";
import { ChatList } from "../../../toolkit/ChatList";
import { ErrorBoundary } from "../../../toolkit/ErrorBoundary";
import { MessageItem } from "./lines/MessageItem";
import css from "./MessageList.module.css";
import type { ChatRow, PublicChatModel } from "./PublicChatModel";
import { Welcomes } from "./welcome/Welcomes";

interface Props {
  model: PublicChatModel;
  /** Drawn over the chat. */
  children?: ReactNode;
}

/** The public chat, with the welcome banners of new visitors over it. */
export const MessageList = observer(function MessageList({ model, children }: Props) {
  const { room, rows, welcomes } = model;
  const [draw] = useState(() => ({ message }: ChatRow) => (
    <ErrorBoundary onError={reportError}>
      <MessageItem room={room} message={message} />
    </ErrorBoundary>
  ));
  // A log is a live region by default. It is turned off here because the model announces selected
  // messages itself, and each would be read twice.
  return (
    <section className={css.chat} data-chat>
      <div className={css.lines} role="log" aria-live="off">
        {room.config?.displayMessage && <ChatList lines={rows.slice()} keyOf={keyOf} draw={draw} patience={5000} ahead={100} />}
      </div>
      {children}
      <Welcomes model={welcomes} room={room} />
    </section>
  );
});

/**
 * The row's own running number, because a message may lack a `messageId`.
 */
const keyOf = ({ id }: ChatRow) => id;
