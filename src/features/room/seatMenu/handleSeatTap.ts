/*
 * Turns a tap on a seat into a profile card, a login, a refusal, a request for the seat or a menu.
 * The menu takes what the earlier checks leave: one's own seat, and seats on which the user has
 * rights. A guest's request passes through the microphone permission and the entry into the room
 * before it reaches a seat, the guard options or the queue.
 */
import { getManager } from "../../../base/managers";
import { Session } from "../../../base/session/Session";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { showMenu } from "../../../kit/dialogs/showMenu";
import { Toast } from "../../../kit/dialogs/Toast";
import { abortIfLeft } from "../../../toolkit/abortIfLeft";
import { requestMicPermission } from "../connection/requestMicPermission";
import { openGuardOptions } from "../guard/openGuardOptions";
import { joinQueue } from "../queue/joinQueue";
import type { ChatRoomData } from "../session/ChatRoomData";
import type { SeatFields } from "../session/records";
import { R } from "./R";
import { hasQueue, refusalFor } from "./refusalFor";
import { seatMenuItems, seatMenuTitle } from "./seatMenuItems";
import { showProfileCard } from "./showProfileCard";

/** Handles a tap on a seat: opens a menu if there is a choice, else does the only possible thing. */
export async function handleSeatTap(room: ChatRoomData, seat: SeatFields) {
  const { uid, position } = seat;
  const { purview } = room;
  const isOther = uid > 0 && uid !== Session.uid;
  // The owner's place apart from the eight seats opens the card for managers too, since its menu
  // only switches the owner's own voice.
  if (isOther && (purview === "normal" || room.isEightOwner(uid))) return showProfileCard(room, uid);
  if (!uid && !Session.isLogined) return void getManager("login").show();
  // Purviews other than these two skip the check and get the menu even for a closed seat, where
  // they can open it again.
  const refusal = !uid && (purview === "normal" || purview === "admin") && refusalFor(room, seat);
  if (refusal) return Toast.show(refusal);
  if (!uid && purview === "normal") return askForSeat(room, position);
  await showSeatMenu(room, seat);
}

export async function showSeatMenu(room: ChatRoomData, seat: SeatFields) {
  const meant = { ...seat }; // the menu stays about this person, not about the next one on the seat
  await showMenu(() => seatMenuItems(room, meant), { title: seatMenuTitle(room, seat), icon: seat.icon });
}

async function askForSeat(room: ChatRoomData, position: number) {
  const { config, bossPosition } = room;
  if (!(await requestMicPermission())) return;
  await abortIfLeft(room.socket.entered());
  if (config?.types === "radio-defend") return openGuardOptions(room);
  if (!hasQueue(room)) return room.voice.sitDown(position);
  const question = { title: R.string("room_notice"), text: R.string("room_sure_to_apply_mic"), positive: R.string("sure") };
  // The boss's seat has a queue of its own, so the tapped position decides which one is joined.
  // Without a yes nothing is sent.
  if (await ConfirmDialog.show({ ...question, isBarrierDismissible: false })) await joinQueue(room, position === bossPosition);
}
