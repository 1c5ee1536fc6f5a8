import type { Managers } from "../../../base/managers";
import { toInt, toItems, toText } from "../../../base/read";
import { RadioBottomSheet } from "../../../kit/dialogs/RadioBottomSheet";
import { Toast } from "../../../kit/dialogs/Toast";
import { stack } from "../../../toolkit/stack";
import { joinQueue } from "../queue/joinQueue";
import { ChatRoomData } from "../session/ChatRoomData";
import css from "./DefendBuyPanel.module.css";
import { R } from "./R";

type Host = Parameters<Managers["room"]["openDefendTypes"]>[0];

/** The user's types of guard, with the time that each has left, in the service's words. */
const readGuards = (defend: unknown[]) =>
  new Map(toItems(defend, ({ position, diff }) => [toInt(position), toText(diff)] as const));

const chooseType = async (has: Map<number, string>) => {
  const items = [3, 2, 1].map((type) => ({
    type,
    label: R.string("room_protect_someone", R.array("room_guards")[type - 1] ?? ""),
  }));
  const render = ({ type, label }: (typeof items)[number]) => (
    <>
      {label}
      {has.has(type) && <span className={css.left}>{has.get(type)}</span>}
    </>
  );
  return (await RadioBottomSheet.show(items, { title: R.string("room_protect_type"), render }))?.type;
};

/** Takes a seat for this type of guard. Brass guards have two seats, and one may be locked. */
async function takeGuardSeat(room: ChatRoomData, type: number) {
  if (room.config?.mode !== "auto") return joinQueue(room, false);
  const free = (type === 3 ? [3, 4] : [type]).filter((position) => room.positions[position]?.uid === 0);
  // if only a locked seat is free, the service tells the user so
  const [seat] = [...free.filter((position) => !room.positions[position]?.lock), ...free];
  if (seat) await room.voice.sitDown(seat);
  else Toast.show(R.string("room_protect_full_notice"));
}

/** Lets a guard take his seat. Otherwise offers the chosen type of guard for sale. */
export async function displayDefendTypes({ to, name, defend, type: wanted = 0 }: Host) {
  const room = ChatRoomData.instance;
  if (!room) return;
  const has = readGuards(defend);
  const type = wanted || (await chooseType(has));
  if (!type || room.life.aborted) return;
  if (!wanted && has.has(type)) await takeGuardSeat(room, type);
  else await stack.push("/defendBuy", { room, to, name, type, has: [...has.keys()] });
}
