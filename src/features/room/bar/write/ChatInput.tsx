import { reaction, when } from "mobx";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { Picture } from "../../../../kit/pictures/Picture";
import { keepKeyboardProps, keyboard } from "../../../../toolkit/keyboard";
import type { ChatRoomData } from "../../session/ChatRoomData";
import { R } from "../R";
import css from "./ChatInput.module.css";
import { ChatInputModel } from "./ChatInputModel";
import { chatBlockReason } from "./chatBlockReason";

interface Props {
  room: ChatRoomData;
  close(): void;
}

/** The input above the keyboard. While it is empty, going back once closes both. */
export const ChatInput = observer(function ChatInput({ room, close }: Props) {
  const [model] = useState(() => new ChatInputModel(room, close));
  const { text, canPaste, send, write, paste } = model;
  useEffect(
    () =>
      reaction(
        () => keyboard.isOpen,
        (isOpen) => isOpen || model.text || close(),
      ),
    [model, close],
  );
  useEffect(() => when(() => chatBlockReason(room) !== undefined, close), [room, close]); // closes for a player who has to draw
  return (
    <form className={css.bar} action={() => void send()}>
      {canPaste && (
        <button type="button" className={css.paste} aria-label={R.string("room_paste")} {...keepKeyboardProps} onClick={paste}>
          <Picture src={R.imagePath("paste.svg")} />
        </button>
      )}
      <input
        value={text}
        onChange={({ target }) => write(target.value)}
        placeholder={R.string("room_say")}
        aria-label={R.string("room_say")} // screen readers also use it as the sheet's name
        enterKeyHint="send"
        autoComplete="off"
        // biome-ignore lint/a11y/noAutofocus: the sheet is there for nothing else
        autoFocus
      />
      <button type="submit" className={css.send} disabled={!text}>
        {R.string("room_send")}
      </button>
    </form>
  );
});
