import type { Couple } from "../../../wire/notices";
import type { LoveState } from "../../../wire/room";
import { type Account, accounts } from "../../world/accounts";
import { unixNow } from "../../world/clock";
import { Refusal } from "../../world/Refusal";
import { changeRoom, type RoomEdit } from "./changeRoom";
import { announceInAllRooms } from "./notices";
import { type Room, seatOf } from "./Room";

/** The value of gifts to both, in cents, from which a couple has the next level. */
const levels = [5_200, 52_000, 131_400];

const isHost = (room: Room, uid: number) => room.list[0]?.uid === uid;

/** Starts a step of the dating evening: guests talk, choose in secret, then the host reveals their choices. */
export function setLoveState(room: Room, me: Account, state: LoveState) {
  if (room.config.types !== "cp-love") throw new Refusal("此房间没有相亲环节");
  if (!isHost(room, me.uid)) throw new Refusal("请先坐上房主位");
  const edit: RoomEdit = () => {
    room.config.cp_state = state;
    if (state === "wait") for (const seat of room.list) Object.assign(seat, { cp_target: 0, cp_display: 0 });
  };
  changeRoom(room, edit, me, "admin");
}

/** Stores whom a guest has chosen. Without a position he takes his choice back. */
export function chooseGuest(room: Room, me: Account, position?: number) {
  const mine = seatOf(room, me.uid);
  if (!mine?.position || room.config.cp_state !== "switch") throw new Refusal("现在不能选择");
  if (position === undefined) return changeRoom(room, () => void (mine.cp_target = 0));
  const target = room.list[position];
  if (!target?.uid || target === mine || !target.position) throw new Refusal("请选择麦上的嘉宾");
  changeRoom(room, () => void (mine.cp_target = target.position));
}

export function revealChoice(room: Room, me: Account, position: number) {
  const seat = room.list[position];
  if (!seat || !isHost(room, me.uid) || room.config.cp_state !== "result") throw new Refusal("现在不能揭晓");
  if (seat.cp_display) return; // a second tap must not announce the couple again
  const edit: RoomEdit = () => {
    seat.cp_display = 1;
    const other = room.list[seat.cp_target];
    if (!seat.cp_target || other?.cp_target !== seat.position || !other.cp_display) return;
    const given = seat.package + other.package;
    const data: Couple = {
      user_a: { name: seat.name, icon: seat.icon },
      user_b: { name: other.name, icon: other.icon },
      level: levels.filter((cents) => given >= cents).length,
      dateline: unixNow(),
      rname: room.config.name,
      word: "心动牵手成功",
      package: Math.floor(given / 100),
    };
    const [one, two] = [accounts.get(seat.uid), accounts.get(other.uid)];
    const { level, word } = data;
    if (one && two) announceInAllRooms(room, one, { type: "cp-match", num: given, level, word }, two);
    return { op: "cp-match", data, positions: [seat.position, other.position] };
  };
  changeRoom(room, edit);
}
