import { ask } from "../../../base/ask";
import { toInt, toItems } from "../../../base/read";
import { Session } from "../../../base/Session";
import { ConfirmDialog } from "../../../kit/ConfirmDialog";
import { showError, Toast } from "../../../kit/Toast";
import type { ChatRoomData } from "../session/ChatRoomData";
import { R } from "./R";

const personal = ["Vip", "Private", "Fleet"];

/** Somebody who stays a while and hardly follows anyone yet may like to follow the room's owner. */
export async function askToFollow({ creator, config }: ChatRoomData, life: AbortSignal) {
  if (!creator || !config || !personal.includes(config.property) || config.uid === Session.uid) return;
  const form = { type: "follow", page: 1, pageSize: 3 };
  const answer = await ask("friend/data", { form, signal: life }).catch(() => undefined);
  if (!Array.isArray(answer) || life.aborted) return;
  const followed = toItems(answer, ({ uid }) => toInt(uid));
  if (followed.length >= 3 || followed.includes(creator.uid)) return;

  const text = R.string("room_follow_admin_room");
  const agrees = await ConfirmDialog.show({ text, negative: R.string("room_reject"), positive: R.string("ok") });
  if (!agrees || life.aborted) return;
  await ask("friend/follow", { form: { uid: config.uid }, signal: life }).then(() => Toast.show(R.string("followed")), showError);
}
