import { RadioBottomSheet } from "../../../../kit/dialogs/RadioBottomSheet";
import { R } from "./R";
import { wolfApi } from "./wolfApi";

/** Lets the host choose a game with a guard or with a hunter. */
export async function chooseWolfMode(rid: number) {
  const modes = [
    { label: R.string("room_mode_protect"), mode: 1 },
    { label: R.string("room_mode_hunter"), mode: 2 },
  ];
  const chosen = await RadioBottomSheet.show(modes, { title: R.string("room_choose_mode"), showCancel: false });
  if (chosen) await wolfApi.setMode(rid, chosen.mode);
}
