import { observer } from "mobx-react-lite";
import type { KeyboardEvent } from "react";
import { getManager } from "../../../base/managers";
import { System } from "../../../base/phone/System";
import { toInt } from "../../../base/read";
import { MessageCard } from "../../../kit/messages/MessageCard";
import { Avatar } from "../../../kit/people/Avatar";
import { systemAccountPicture } from "../../../kit/people/systemAccountPicture";
import { Picture } from "../../../kit/pictures/Picture";
import type { MessageContent } from "../../../link/im/MessageContent";
import { longPressProps, tapOnlyProps } from "../../../toolkit/pressable";
import { TappableBox } from "../cards/parts/TappableBox";
import { R } from "../R";
import type { ChatModel } from "./ChatModel";
import css from "./MessageItem.module.css";
import type { MessageSelection } from "./MessageSelection";
import { openMenu, sendAgain } from "./messageMenu";

interface Props {
  message: MessageContent;
  chat: ChatModel;
  /** Scrolls the chat down to its newest message. */
  toNewest?(): void;
}

/** One message with its sender, its time and its state. */
export const MessageItem = observer(function MessageItem({ message, chat, toNewest }: Props) {
  const { displayTime, user, messageDirection } = message;
  const own = messageDirection !== "RECEIVE";
  const uid = toInt(message.senderId) || toInt(user?.id);
  const picture = systemAccountPicture(uid);
  const menu = longPressProps(() => openMenu(message, chat));
  const byKey = {
    tabIndex: 0,
    onKeyDown: (event: KeyboardEvent) => event.key === "Enter" && event.target === event.currentTarget && openMenu(message, chat),
  };
  return (
    <>
      {displayTime && <time className={css.time}>{displayTime}</time>}
      <MessageCard message={message}>
        {(content, place) =>
          place === "row" ? (
            <div className={css.row} {...menu}>
              {content}
              <Tick id={message.messageId} selection={chat.selection} />
            </div>
          ) : (
            <article className={css.message} data-own={own} {...menu}>
              {!own && (
                <TappableBox
                  aria-label={user?.name}
                  onTap={!System.isSystemUser(uid) && (() => getManager("personaldata").openImageScreen(uid))}
                >
                  {picture ? <Picture src={picture} width={40} /> : <Avatar icon={user?.portraitUri} size={40} />}
                </TappableBox>
              )}
              <div className={css.content} data-place={place} {...(place === "bubble" && byKey)}>
                {message.conversationType === "group" && <span className={css.told}>{`${user?.name || uid}：`}</span>}
                {content}
              </div>
              {own && <Status message={message} onFailed={() => sendAgain(message, chat, toNewest)} />}
              <Tick id={message.messageId} selection={chat.selection} />
            </article>
          )
        }
      </MessageCard>
    </>
  );
});

/** Covers a message while messages are being selected, and shows whether this one is. */
const Tick = observer(function Tick({ id, selection }: { id: number; selection: MessageSelection }) {
  if (!selection.isOn) return null;
  const isTicked = selection.ids.has(id);
  return (
    <button
      type="button"
      className={css.tick}
      aria-label={R.string("chat_item_menu_multi")}
      aria-pressed={isTicked}
      onClick={() => selection.toggle(id)}
      {...tapOnlyProps}
    >
      <Picture src={R.imagePath(isTicked ? "ticked.svg" : "unticked.svg")} width={22} />
    </button>
  );
});

/**
 * The state of a sent message: a ring until it is read, then a dot, for colour-blind users. In groups only while it is being
 * sent.
 */
const Status = observer(function Status({ message, onFailed }: { message: MessageContent; onFailed(): unknown }) {
  const { sentStatus, conversationType } = message;
  if (sentStatus === "FAILED") {
    return (
      <button type="button" className={css.failed} aria-label={R.string("chat_send_again")} onClick={onFailed} {...tapOnlyProps}>
        <Picture src={R.imagePath("failed.svg")} width={16} />
      </button>
    );
  }
  if (conversationType === "group" && sentStatus !== "SENDING") return null;
  const label = sentStatus === "READ" ? "chat_read" : sentStatus === "SENDING" ? "chat_sending" : "chat_sent";
  return <i className={css.status} data-read={sentStatus === "READ"} role="img" aria-label={R.string(label)} />;
});
