import { setWorldTimeout } from "../../world/clock";
import { quoteUserText } from "../../world/quoteUserText";
import { changeRoom, roomChangeHooks } from "./changeRoom";
import { sayRuleInRoom } from "./chat";
import { PhasedGame } from "./PhasedGame";
import { emptySeat, isSeatLocked, type Room } from "./Room";

/** How long the host of the last game may take to come back, in milliseconds. */
const patience = 30_000;

interface Wait {
  /** The uids of seated users, the longest seated first. */
  sat: number[];
  callOff?: (() => void) | undefined;
}
const waits = new WeakMap<Room, Wait>();

const isLeaderless = ({ play }: Room) => play instanceof PhasedGame && play.isLeaderless;

/** Waits for a host while the first seat is free: only its user begins games, and seated users cannot move there. */
function look(room: Room) {
  if (!(room.play instanceof PhasedGame)) return;
  const wait = waits.get(room) ?? { sat: [] };
  const seated = room.list.flatMap(({ uid }) => uid || []);
  wait.sat = [...new Set([...wait.sat, ...seated])].filter((uid) => seated.includes(uid));
  waits.set(room, wait);
  if (isLeaderless(room) && wait.sat.length) {
    wait.callOff ??= setWorldTimeout(patience, () => {
      wait.callOff = undefined;
      moveUp(room, wait.sat);
      look(room); // waits again if all seated users were disconnected
    });
  } else {
    wait.callOff?.();
    wait.callOff = undefined;
  }
}
roomChangeHooks.push(look);

/** Moves the longest seated user to the first seat. Locks stay with their seats. */
function moveUp(room: Room, sat: readonly number[]) {
  const who = sat.flatMap((uid) => room.visitors.get(uid) ?? []).find(({ who, tell }) => who.simulated || tell)?.who;
  const [first] = room.list;
  const old = room.list.find(({ uid }) => uid === who?.uid);
  if (!isLeaderless(room) || !first || !old || !who || isSeatLocked(room, first)) return;
  changeRoom(room, () => {
    Object.assign(first, old, { position: 0, lock: first.lock });
    Object.assign(old, emptySeat(old.position), { lock: old.lock });
    return { op: "toast", uid: who.uid, message: "你换到了1号麦，下一局由你开始" };
  });
  sayRuleInRoom(room, `1号麦空着，无法开始游戏。坐得最久的${quoteUserText(who.name)}已换到1号麦，由TA开始下一局`);
}
