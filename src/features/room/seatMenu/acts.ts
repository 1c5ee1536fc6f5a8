import { guardRequiredError } from "../../../../wire/room";
import { getManager } from "../../../base/managers";
import { toInt, toList, toText } from "../../../base/read";
import { Session } from "../../../base/session/Session";
import { RadioBottomSheet } from "../../../kit/dialogs/RadioBottomSheet";
import { Toast } from "../../../kit/dialogs/Toast";
import { userRelations } from "../../../link/userRelations";
import { abortIfLeft } from "../../../toolkit/abortIfLeft";
import { roomApi } from "../roomApi";
import type { ChatRoomData } from "../session/ChatRoomData";
import { R } from "./R";

export async function followUser(uid: number) {
  await userRelations.follow(uid);
  Toast.show(R.string("followed"));
}

/** Takes a user off his seat: `uid`, or else the current user. Nobody can leave during a game. */
export async function leaveSeat({ rid, game, config, position, bossPosition, voice }: ChatRoomData, uid?: number) {
  if (game?.isRunning) return Toast.show(R.string("room_cant_leave_mic_in_playing"));
  const wasBoss = !uid && config?.types === "order" && position?.position === bossPosition;
  if (!uid) await voice.change({ role: voice.clientRole, muted: true }); // muted at once, because the service may respond late
  // a boss sees another toast instead, which offers to thank the host with a gift
  return roomApi.leavelMic(rid, uid ?? Session.uid, { toastSuccess: !wasBoss });
}

/** Takes a seat. Beside a guarded host the seats are for guards, so others are asked to become one. */
export async function sitDown({ voice }: ChatRoomData, position: number) {
  const reply = await abortIfLeft(voice.sitDown(position, { toastSuccess: false }));
  if (reply?.msg !== guardRequiredError) return;
  const { to, name, defend, type } = reply;
  const options = { to: toInt(to), name: toText(name), defend: toList(defend), type: toInt(type) };
  await getManager("room").openDefendTypes(options);
}

export async function startSeatCountdown(rid: number, position: number) {
  const items = Array.from({ length: 10 }, (_, index) => ({ label: R.string("room_few_mins", index + 1), minutes: index + 1 }));
  const chosen = await RadioBottomSheet.show(items, { title: R.string("room_operate_options") });
  if (chosen) await roomApi.opMic(rid, position, "timer", chosen.minutes);
}
