/*
 * Asks for a mode in a bottom sheet, sends it, and loads the room's configuration again once the
 * request has succeeded.
 */
import { RadioBottomSheet } from "../../../../kit/dialogs/RadioBottomSheet";
import { Toast } from "../../../../kit/dialogs/Toast";
import { R } from "./R";
import type { UnderGame } from "./UnderGame";
import { underApi } from "./underApi";

/** Lets the user who leads the game choose its mode. */
export async function changeMode({ room, game }: UnderGame) {
  const items = [
    { label: R.string("room_mode_normal"), fun: false },
    { label: R.string("room_mode_fun"), fun: true },
  ];
  const chosen = await RadioBottomSheet.show(items, { title: R.string("room_change_game_mode") });
  // The two flags are opposites: in a strict game, choosing the item with fun false differs from
  // strict true, so nothing is sent.
  if (!chosen || chosen.fun !== game.strict) return;
  await underApi.setMode(room.rid, chosen.fun);
  Toast.show(R.string("room_operate_success"));
  await room.loadConfig();
}
