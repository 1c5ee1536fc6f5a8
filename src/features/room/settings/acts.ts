/*
 * Two actions of the room menu that need more than a bare request. One asks before it closes the
 * room, the other reports success afterwards.
 */
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { Toast } from "../../../kit/dialogs/Toast";
import { roomApi } from "../roomApi";
import type { RoomConfig } from "../session/records";
import { R } from "./R";

export async function closeRoom(rid: number, property: RoomConfig["property"]) {
  const text = R.string(property === "business" ? "room_notice_close_room" : "room_notice_sure_to_close_room");
  // The tap outside is turned off, so the user has to answer; without a yes no request goes out.
  const isSure = await ConfirmDialog.show({ title: R.string("warn"), text, isBarrierDismissible: false });
  if (isSure) await roomApi.close(rid);
}

/** Adds to the number of visitors that the room shows. Any visitor may do so. */
export async function boostVisitorCount(rid: number) {
  const reply = await roomApi.addHot(rid);
  // Any reply other than an explicit success stays silent.
  if (reply?.success === true) Toast.show(R.string("room_add_100_popular"));
}
