import { when } from "mobx";
import { Session } from "../../../base/session/Session";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { showError, Toast } from "../../../kit/dialogs/Toast";
import { relations } from "../../../link/Relations";
import { loadFollowed } from "../roomApi";
import type { ChatRoomData } from "../session/ChatRoomData";
import { R } from "./R";
import { roomPages } from "./roomPages";

const personal = ["Vip", "Private", "Fleet"];

/** Somebody who stays a while and hardly follows anyone yet may like to follow the room's owner. */
export async function askToFollow({ creator, config }: ChatRoomData, life: AbortSignal) {
  if (!creator || !config || !personal.includes(config.property) || config.uid === Session.uid) return;
  const followed = await loadFollowed(life).catch(() => undefined);
  if (!followed || life.aborted) return;
  if (followed.length >= 3 || followed.includes(creator.uid)) return;
  const isFree = () => roomPages().length < 2; // he may be writing, or look at somebody
  await when(isFree, { signal: life }).catch(() => {});
  if (life.aborted) return;

  const text = R.string("room_follow_admin_room");
  const agrees = await ConfirmDialog.show({ text, negative: R.string("room_reject"), positive: R.string("ok") });
  if (!agrees || life.aborted) return;
  await relations.follow(config.uid).then(() => Toast.show(R.string("followed")), showError);
}
