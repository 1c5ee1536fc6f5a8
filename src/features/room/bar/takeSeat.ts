/*
 * Leads a user towards speaking in a room. The checks run in order, and the first flow that fits
 * ends the function, so their order decides between them.
 */
import { RadioBottomSheet } from "../../../kit/dialogs/RadioBottomSheet";
import { requestMicPermission } from "../connection/requestMicPermission";
import { openGuardOptions } from "../guard/openGuardOptions";
import { displayWaitList } from "../queue/displayWaitList";
import { joinQueue } from "../queue/joinQueue";
import { ownQueueIn } from "../queue/ownQueueIn";
import type { ChatRoomData } from "../session/ChatRoomData";
import { R } from "./R";

/** Takes a free seat or the host's own place, or joins a queue, as this room allows. */
export async function takeSeat(room: ChatRoomData) {
  const { config, voice } = room;
  // The config comes first: without it, the user is not even asked for the microphone.
  if (!config || !(await requestMicPermission())) return;
  if (room.hasOwnPlace) return voice.setRole(1);
  if (config.types === "radio-defend") return openGuardOptions(room);
  const queue = ownQueueIn(room);
  // Whoever already waits sees his queue instead of joining again.
  if (queue) return displayWaitList(room, queue === "boss");

  let isBoss = false;
  if (config.paier) {
    const chair = await RadioBottomSheet.show(
      [
        { label: R.string("room_be_boss_chair"), isBoss: true },
        { label: R.string("room_normal_chair"), isBoss: false },
      ],
      { title: R.string("room_operate_options") },
    );
    // Without a choice, no seat is taken and no queue joined.
    if (!chair) return;
    isBoss = chair.isBoss;
  }
  // A locked room leads to the queue, unless it is private.
  if (config.mode === "lock" && config.property !== "private") return joinQueue(room, isBoss);
  await voice.sitDown(isBoss ? room.bossPosition : -1);
}
