import { when } from "mobx";
import { roomApi } from "../roomApi";
import type { ChatRoomData } from "../session/ChatRoomData";

/** The service gave up a visitor whose phone slept. His seat is his again, if nobody has taken it. */
export async function sitAgain(room: ChatRoomData, position: number) {
  const reply = await roomApi.joinMic(room.rid, position, 0, { toastError: false, toastSuccess: false });
  if (reply?.success !== true) return;
  await when(() => room.isMic, { signal: room.life, timeout: 3000 }).catch(() => {});
}
