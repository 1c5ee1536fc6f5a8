import { observer } from "mobx-react-lite";
import { useState } from "react";
import { Attempt } from "../../../kit/Attempt";
import { Button } from "../../../kit/Button";
import { R } from "../R";
import type { ChatRoomData } from "../session/ChatRoomData";
import css from "./RoomBar.module.css";

export const RoomBar = observer(function RoomBar({ room }: { room: ChatRoomData }) {
  const [text, write] = useState("");
  const [send] = useState(
    () =>
      new Attempt(async (line: string) => {
        if (!line.trim()) return;
        await room.chat.sendMessage(line);
        write("");
      }),
  );
  return (
    <form className={css.write} action={() => void send.run(text)}>
      <input value={text} onChange={(event) => write(event.target.value)} placeholder={R.string("room_say")} />
      <Button size="small" busy={send.busy} onTap={() => send.run(text)}>
        {R.string("room_send")}
      </Button>
    </form>
  );
});
