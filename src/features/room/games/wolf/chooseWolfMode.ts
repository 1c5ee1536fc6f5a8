import { RadioBottomSheet } from "../../../../kit/dialogs/RadioBottomSheet";
import { R } from "./R";
import { wolfApi } from "./wolfApi";

/** Gives 1 for the guard's mode and 2 for the hunter's. With a room it is that room's from now on. */
export async function chooseWolfMode({ rid = 0 } = {}): Promise<number | undefined> {
  const modes = [
    { label: R.string("room_mode_protect"), mode: 1 },
    { label: R.string("room_mode_hunter"), mode: 2 },
  ];
  const chosen = await RadioBottomSheet.show(modes, { title: R.string("room_choose_mode"), showCancel: false });
  if (chosen && rid) await wolfApi.setMode(rid, chosen.mode);
  return chosen?.mode;
}
