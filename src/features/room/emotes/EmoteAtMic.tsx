/*
 * Shows one user's current emote over his seat, and nothing while there is none. The effect ties
 * the queue to the room, and its cleanup ends the wait of a playing emote. The picture calls
 * `done` when it completes, which makes way for the next.
 */
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { GifRemote } from "../../../kit/pictures/GifRemote";
import type { ChatRoomData } from "../session/ChatRoomData";
import css from "./EmoteAtMic.module.css";
import { SeatEmotes } from "./SeatEmotes";

/** Plays a person's emotes over his picture. */
export const EmoteAtMic = observer(function EmoteAtMic({ room, uid }: { room: ChatRoomData; uid: number }) {
  const [emotes] = useState(() => new SeatEmotes(uid));
  useEffect(() => {
    const end = new AbortController();
    emotes.follow(room, end.signal);
    return () => end.abort();
  }, [emotes, room]);
  const { shown } = emotes;
  return (
    shown && (
      <span className={css.emote} data-large={shown.isLarge}>
        <GifRemote uri={shown.url} onComplete={shown.done} />
      </span>
    )
  );
});
