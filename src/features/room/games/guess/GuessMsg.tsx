import { toInt, toText } from "../../../../base/read";
import css from "../../chat/lines/MessageItem.module.css";
import type { RoomMessage } from "../../session/RoomMessage";

/** The game's own messages in the chat: who was right, and who likes a drawing. */
export function GuessMsg({ message: { message, extra } }: { message: RoomMessage }) {
  if (extra.subType === "image" || !message) return null;
  const name = toInt(extra.uid) > 0 && toText(extra.name);
  return (
    <div className={css.line} data-game="true">
      <p>
        {name && <span style={{ color: "#fff" }}>{name} </span>}
        {message}
      </p>
    </div>
  );
}
