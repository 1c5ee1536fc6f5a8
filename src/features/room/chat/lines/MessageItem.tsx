/*
 * Draws one chat message as a line of badges, colored words and perhaps an emote or a gift.
 * `messagePartsOf` decides what the line consists of, and `drawn` turns each badge name into an
 * element. A tap does what `messageTapHandler` returns for the message, and a long press copies
 * the text of a user's message.
 */
import type { CSSProperties } from "react";
import { toInt, toText } from "../../../../base/read";
import { writeClipboardInLongPress } from "../../../../device/clipboard";
import { showError, Toast } from "../../../../kit/dialogs/Toast";
import { TitleBadge } from "../../../../kit/marks/TitleBadge";
import { VipBadge } from "../../../../kit/marks/VipBadge";
import { CachedNetworkImage } from "../../../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../../../kit/pictures/Picture";
import { longPressProps } from "../../../../toolkit/pressable";
import type { ChatRoomData } from "../../session/ChatRoomData";
import type { RoomMessage } from "../../session/RoomMessage";
import { R } from "../R";
import css from "./MessageItem.module.css";
import { type MessageBadge, type MessageParts, messagePartsOf, mountPictureOf } from "./messagePartsOf";
import { messageTapHandler } from "./messageTapHandler";

interface Props {
  room: ChatRoomData;
  message: RoomMessage;
}

/** A chat message. No observer, because a message never changes. */
export function MessageItem({ room, message }: Props) {
  // What is played in the room may bring its own component for its messages. Only the message's
  // type is put in lower case here, so `name` has to be in lower case already.
  const { Line, name } = room.played ?? {};
  if (Line && toText(message.extra.type).toLowerCase() === name) return <Line message={message} />;
  const { lead, badges = [], words, emote, gift } = messagePartsOf(message);
  // Without any text the whole line is left out, even if there is an emote or a gift.
  if (!words.some(({ text }) => text)) return null;
  const onClick = messageTapHandler(room, message);
  // Only what a user wrote can be copied: other types and messages without a uid get no long
  // press.
  const copies = message.type === "message" && message.user?.uid;
  // `--count` grows with the characters of the gift's count: three give 3 * 11 + 7 = 40px. A line
  // without a tap handler gets no button role and no focus. With one it needs its own Enter
  // handling, since a `div` has none.
  return (
    <div
      className={css.line}
      data-gift={gift !== undefined}
      style={gift && ({ "--count": `${gift.count.length * 11 + 7}px` } as CSSProperties)}
      data-whole={message.type === "local" || message.type === "system"}
      {...(onClick && { role: "button", tabIndex: 0, onClick, onKeyDown: (event) => event.key === "Enter" && onClick() })}
      {...(copies && { "data-press": true, ...longPressProps(() => copy(message.message)) })}
    >
      <p>
        <span className={css.badges}>
          {lead}
          {badges.map((badge) => drawn[badge](message, room))}
        </span>
        {words.map(({ text, color }, index) => (
          <span key={index} style={{ color }}>
            {text}
          </span>
        ))}
      </p>
      {emote && (
        <span className={css.emote}>
          <CachedNetworkImage imageUrl={emote} width={30} alt={message.message} errorWidget={message.message} />
        </span>
      )}
      {gift && <Gift {...gift} />}
    </div>
  );
}

/**
 * `showError` is the second argument of `then`, so it handles a failed copy, not an error from the
 * toast.
 */
const copy = (text: string) => writeClipboardInLongPress(text).then(() => Toast.show(R.string("room_msg_copied")), showError);

/**
 * Ordered by guard level, starting at 1.
 */
const guards = ["qr_radio_1.png", "qr_radio_2.png", "qr_radio_3.png"] as const;

/**
 * The type demands an entry for each `MessageBadge`. The results become siblings in one list, so
 * each needs a key that no other badge uses.
 */
const drawn: Record<MessageBadge, (message: RoomMessage, room: ChatRoomData) => React.ReactNode> = {
  position({ extra }, { game }) {
    // Seats count from 0 but are shown from 1. A sender without a seat has -1 and gets no number,
    // and neither does anyone in a room without a game.
    const position = toInt(extra.position, -1);
    return game && position >= 0 ? <i key="position">{position + 1}</i> : null;
  },
  guard({ extra }) {
    // Level 1 takes the first picture. Level 0 looks up index -1 and level 4 index 3; both are
    // undefined, so no badge is drawn.
    const name = guards[toInt(extra.defends) - 1];
    return name && <Picture key="guard" src={R.imagePath(name)} width={18} />;
  },
  mount({ extra }) {
    const url = mountPictureOf(extra);
    return url && <CachedNetworkImage key="mount" imageUrl={url} width={25} fit="contain" />;
  },
  title: ({ extra }) => <TitleBadge key="title" title={toInt(extra.title)} />,
  vip: ({ extra }) => <VipBadge key="vip" level={toInt(extra.vip_new)} />,
};

/** A gift's picture and count. It reaches above and below its message. */
const Gift = ({ picture, count }: NonNullable<MessageParts["gift"]>) => (
  <span className={css.gift}>
    {picture ? (
      <CachedNetworkImage imageUrl={picture} width={60} fit="contain" />
    ) : (
      <Picture src={R.imagePath("package.gif")} width={60} />
    )}
    <b>{count}</b>
  </span>
);
