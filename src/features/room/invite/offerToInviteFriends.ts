/*
 * Offers the invite page to the owner of a room that was just opened. The question waits until the
 * room's configuration is there, and is dropped if `life` ends first.
 */
import { when } from "mobx";
import { getManager } from "../../../base/managers";
import { Session } from "../../../base/session/Session";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { roomApi } from "../roomApi";
import { ChatRoomData } from "../session/ChatRoomData";
import { R } from "./R";

const quietly = { toastError: false, toastSuccess: false };

/** Asks a user who has just opened his own room whether he wants to invite friends, once. */
export function offerToInviteFriends(room: ChatRoomData, life: AbortSignal) {
  if (ChatRoomData.isFirstRid !== room.rid) return;
  // Read now, because the question may come later, when this shared value could have changed.
  const { isNew } = ChatRoomData;
  // Cleared before any waiting, so that another call for this room stops at the check above.
  ChatRoomData.isFirstRid = 0;
  const ask = async () => {
    if (room.game && isNew) void room.socket.entered().then(() => roomApi.joinMic(room.rid, 0, Session.uid, quietly));
    const question = { title: R.string("room_notice"), text: R.string("room_invite_friends_join_room") };
    const agrees = await ConfirmDialog.show(question);
    if (agrees && !life.aborted) getManager("room").openInviteScreen({ rid: room.rid });
  };
  when(() => room.config !== undefined, ask, { signal: life });
}
