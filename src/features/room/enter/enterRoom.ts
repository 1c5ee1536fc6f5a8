import { getManager } from "../../../base/managers";
import { Session } from "../../../base/session/Session";
import { Toast } from "../../../kit/dialogs/Toast";
import type { Screens } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { findRoomPages } from "../page/findRoomPages";
import { R } from "./R";

/** Opens the room's page. Replaces the page of another room. If the room's page is open already, it comes to the top. */
export async function enterRoom(args: Screens["/room"]["args"]) {
  const { rid } = args;
  if (!Session.isLogined) return void getManager("login").show({ next: () => enterRoom(args) });
  if (Session.getInt("deleted") >= 2) return Toast.show(R.string("room_cant_join_chat_room"));
  if ((await getManager("room").mayEnter(rid)) === false) return;
  const before = findRoomPages();
  const isHere = (before[0]?.args as { rid: number } | undefined)?.rid === rid;
  if (isHere && before.at(-1) === stack.top) return stack.popUntil("/room");
  await stack.push("/room", args, before);
}
