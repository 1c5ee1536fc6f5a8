import { getManager } from "../../../base/managers";
import { toInt, toList, toObject, toText } from "../../../base/read";
import { Toast } from "../../../kit/dialogs/Toast";
import { abortIfLeft } from "../../../toolkit/abortIfLeft";
import { R } from "../R";
import { roomApi } from "../roomApi";
import type { ChatRoomData } from "../session/ChatRoomData";

/** Lets the user become a guard of the room's host. `type`: the kind of guard to renew. */
export async function openGuardOptions({ rid, positions: [host] }: ChatRoomData, type = 0) {
  if (!host?.uid) return Toast.show(R.string("room_empty_reception_cant_protect"));
  const reply = await abortIfLeft(roomApi.guardOffer(rid, host.uid));
  if (reply?.success !== true) return;
  const { to, name, defend } = toObject(reply.data);
  await getManager("room").openDefendTypes({ to: toInt(to), name: toText(name), defend: toList(defend), type });
}
