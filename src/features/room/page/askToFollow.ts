import { when } from "mobx";
import { Session } from "../../../base/session/Session";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { showError, Toast } from "../../../kit/dialogs/Toast";
import { userRelations } from "../../../link/userRelations";
import { stack } from "../../../toolkit/stack";
import { sleep } from "../../../toolkit/timers";
import { loadLatestFollowedUids } from "../roomApi";
import type { ChatRoomData } from "../session/ChatRoomData";
import type { RoomConfig } from "../session/records";
import { findRoomPages } from "./findRoomPages";
import { R } from "./R";

const personal: readonly RoomConfig["property"][] = ["vip", "private", "fleet"];

/**
 * How long the room must be quiet before the dialog opens, in ms. Includes the moment between sending a gift and its flight.
 */
const pause = 3000;

async function quietMoment(isFree: () => boolean, life: AbortSignal) {
  do {
    await when(isFree, { signal: life });
    await sleep(pause, life);
  } while (!isFree());
}

/** Asks a visitor who has stayed for a while, and follows few people yet, to follow the room's owner. */
export async function askToFollow({ creator, config }: ChatRoomData, life: AbortSignal, isFree = () => true) {
  if (!creator || !config || !personal.includes(config.property) || config.uid === Session.uid) return;
  const followed = await loadLatestFollowedUids(life).catch(() => undefined);
  if (!followed || life.aborted) return;
  if (followed.length >= 3 || followed.includes(creator.uid)) return;
  await quietMoment(() => findRoomPages()[0] === stack.top && isFree(), life).catch(() => {}); // waits until the user is not busy
  if (life.aborted) return;

  const text = R.string("room_follow_admin_room");
  const agrees = await ConfirmDialog.show({ text, negative: R.string("room_reject"), positive: R.string("ok") });
  if (!agrees || life.aborted) return;
  await userRelations.follow(config.uid).then(() => Toast.show(R.string("followed")), showError);
}
