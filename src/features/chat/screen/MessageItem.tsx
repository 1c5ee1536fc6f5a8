import { observer } from "mobx-react-lite";
import { getManager } from "../../../base/managers";
import { toInt } from "../../../base/read";
import { Avatar } from "../../../kit/Avatar";
import { MessageCard } from "../../../kit/MessageCard";
import { Picture } from "../../../kit/Picture";
import type { ChatLines } from "../../../link/im/ChatLines";
import type { MessageContent } from "../../../link/im/MessageContent";
import type { ChatBarModel } from "../bar/ChatBarModel";
import { R } from "../R";
import css from "./MessageItem.module.css";
import { openMenu, sendAgain } from "./messageMenu";

interface Props {
  message: MessageContent;
  lines: ChatLines;
  bar: ChatBarModel;
}

/** One message with its sender, its time and what became of it. */
export const MessageItem = observer(function MessageItem({ message, lines, bar }: Props) {
  const { displayTime, user, messageDirection } = message;
  const own = messageDirection !== "RECEIVE";
  const uid = toInt(message.senderId) || toInt(user?.id);
  return (
    <>
      {displayTime && <time className={css.time}>{displayTime}</time>}
      <MessageCard message={message}>
        {(content, place) =>
          place === "row" ? (
            <div className={css.row}>{content}</div>
          ) : (
            <article
              className={css.message}
              data-own={own}
              onContextMenu={(event) => {
                event.preventDefault();
                openMenu(message, lines);
              }}
            >
              {!own && (
                <button type="button" aria-label={user?.name} onClick={() => getManager("personaldata").openImageScreen(uid)}>
                  <Avatar icon={user?.portraitUri} size={40} />
                </button>
              )}
              <div className={css.content} data-place={place}>
                {content}
              </div>
              {own && lines.type === "private" && <Status message={message} onFailed={() => sendAgain(message, lines, bar)} />}
            </article>
          )
        }
      </MessageCard>
    </>
  );
});

/** A ring once it has left, a full dot once it is read: not everybody tells their colours apart. */
const Status = observer(function Status({ message: { sentStatus }, onFailed }: { message: MessageContent; onFailed(): unknown }) {
  if (sentStatus === "FAILED") {
    return (
      <button type="button" className={css.failed} aria-label={R.string("chat_send_again")} onClick={onFailed}>
        <Picture src={R.imagePath("failed.svg")} width={16} />
      </button>
    );
  }
  const isRead = sentStatus === "READ";
  return <i className={css.status} data-read={isRead} role="img" aria-label={R.string(isRead ? "chat_read" : "chat_sending")} />;
});
