/*
 * Shows the emotes that `emotesFor` allows in a room, each as a button. A tap runs the panel's one
 * `AsyncAction`, which sends the emote's name as a chat message, with the data from `emoteExtra`
 * beside it.
 */
import { observer } from "mobx-react-lite";
import { useState } from "react";
import type { RoomEmote } from "../../../../../wire/roomEmotes";
import { storageUrl } from "../../../../base/media/imageUrl";
import { AsyncAction } from "../../../../kit/loading/AsyncAction";
import { CachedNetworkImage } from "../../../../kit/pictures/CachedNetworkImage";
import type { ChatRoomData } from "../../session/ChatRoomData";
import { R } from "../R";
import css from "./EmotePanel.module.css";
import { emoteExtra, emotesFor } from "./emotes";

interface Props {
  room: ChatRoomData;
  close(): void;
}

export const EmotePanel = observer(function EmotePanel({ room, close }: Props) {
  // Created once per mounted panel, so that all buttons share one `busy` state across redraws.
  const [send] = useState(
    () =>
      new AsyncAction(async (emote: RoomEmote) => {
        // The sheet closes after the message has gone out. If sending fails, `close` is not
        // reached.
        await room.chat.sendMessage(emote.name, emoteExtra(room, emote));
        close();
      }),
  );
  return (
    <section className={css.sheet}>
      <ul className={css.panel} aria-label={R.string("room_emote")} aria-busy={send.busy}>
        {emotesFor(room).map((emote) => (
          <li key={emote.key}>
            <button type="button" onClick={() => send.run(emote)}>
              <CachedNetworkImage imageUrl={storageUrl(`static/emote_new/${emote.key}.png`)} width={52} fit="contain" />
              {emote.name}
            </button>
          </li>
        ))}
      </ul>
    </section>
  );
});
