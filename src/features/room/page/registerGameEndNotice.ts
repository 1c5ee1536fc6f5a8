import { toInt, toObject } from "../../../base/read";
import { Toast } from "../../../kit/dialogs/Toast";
import { R } from "../R";
import type { ChatRoomData } from "../session/ChatRoomData";

/** Tells this user, by a toast and in his chat, that the leader has ended the game early. */
export function registerGameEndNotice({ events, chat }: ChatRoomData, life: AbortSignal) {
  const tell = ({ data }: Record<string, unknown>) => {
    const text = R.string("room_end_game_by_1_mic", toInt(toObject(data).position) + 1);
    Toast.show(text);
    chat.sendLocalMessage(text);
  };
  events.addListener("room.game.end", tell, life);
}
