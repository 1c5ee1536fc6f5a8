import { when } from "mobx";
import { queueOf } from "../queue/queueOf";
import { roomApi } from "../roomApi";
import type { ChatRoomData } from "../session/ChatRoomData";

const quietly = { toastError: false, toastSuccess: false };

/**
 * The service gives up a visitor whose phone slept. The way back to where he is now:
 * his seat is his again, if nobody has taken it, and in a queue he waits anew.
 */
export function wayBack(room: ChatRoomData): () => Promise<void> {
  const { rid, position } = room;
  const queue = queueOf(room);
  return async () => {
    if (queue) await roomApi.queue(rid, queue === "boss", quietly);
    if (!position || room.isMic) return;
    const reply = await roomApi.joinMic(rid, position.position, 0, quietly);
    if (reply?.success !== true) return;
    await when(() => room.isMic, { signal: room.life, timeout: 3000 }).catch(() => {});
  };
}
