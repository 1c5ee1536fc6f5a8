import { RadioBottomSheet } from "../../kit/dialogs/RadioBottomSheet";
import { R } from "./R";
import { roomApi } from "./roomApi";

const minute = 60;
const day = 24 * 60 * minute;

/** Asks for how long a visitor is banned, and removes him. Returns undefined if the user cancels. */
export async function displayKickOut(rid: number, uid: number, position: number) {
  const items = [
    { label: R.string("room_ten_mins"), seconds: 10 * minute },
    { label: R.string("one_hour"), seconds: 60 * minute },
    { label: R.string("one_day"), seconds: day },
    { label: R.string("one_week"), seconds: 7 * day },
    { label: R.string("one_month"), seconds: 30 * day },
  ];
  const chosen = await RadioBottomSheet.show(items, { title: R.string("room_operate_options") });
  return chosen && roomApi.kickout(rid, uid, position, chosen.seconds);
}
