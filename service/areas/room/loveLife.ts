import type { LoveState } from "../../../wire/room";
import { accounts, isReal } from "../../world/accounts";
import { scheduleBots } from "../../world/botSchedule";
import { now } from "../../world/clock";
import { tryTransaction } from "../../world/kept";
import { seededRandom } from "../../world/seededRandom";
import { chooseGuest, revealChoice, setLoveState } from "./love";
import type { Room } from "./Room";
import { rooms } from "./rooms";
import { sayAsBot } from "./sayAsBot";

interface Step {
  /** How long this step of the dating evening lasts, in seconds. */
  lasts: number;
  next: LoveState;
  /** Texts that the host may say when the step begins. */
  words: string[];
}

const steps: Record<LoveState, Step> = {
  wait: { lasts: 20, next: "reward", words: ["这一轮到这儿，歇口气，想上来的可以上麦", "先歇一会儿，马上再来一轮"] },
  reward: { lasts: 60, next: "switch", words: ["新一轮开始，嘉宾先互相认识一下，待会儿选心动的人", "先聊聊，聊完就开始选择"] },
  switch: { lasts: 40, next: "result", words: ["开始选择啦，点一下对方的头像，揭晓前谁也不知道", "现在选心动的人，点头像就行"] },
  result: { lasts: 20, next: "wait", words: ["时间到，一个一个揭晓", "选好了，我来揭晓"] },
};

const luck = seededRandom("couples");
/** When the running step of each room ends, in milliseconds. */
const ends = new WeakMap<Room, number>();

const guestsIn = ({ list }: Room) => list.filter(({ uid, position }) => uid && position);

function enterStep(room: Room, state: LoveState) {
  setLoveState(room, room.owner, state);
  sayAsBot(room, room.owner, luck.pickFrom(steps[state].words));
  ends.set(room, now() + steps[state].lasts * 1000);
}

/** Makes a simulated guest's choice: of the other sex if possible, and often a real user. */
function chooseFor(room: Room, uid: number) {
  const who = accounts.find(uid);
  const others = guestsIn(room).filter((seat) => seat.uid !== uid);
  const fitting = others.filter((seat) => accounts.get(seat.uid)?.sex !== who.sex);
  const real = fitting.filter((seat) => isReal(seat.uid));
  const from = real.length && luck.next() < 0.5 ? real : fitting.length ? fitting : others;
  chooseGuest(room, who, luck.pickFrom(from).position);
}

/** Lets the host lead through the steps while a real user is among the guests. */
function lead(room: Room) {
  const state = room.config.cp_state || "wait";
  const guests = guestsIn(room);
  if (guests.length < 2 || !guests.some(({ uid }) => isReal(uid))) {
    if (state !== "wait") setLoveState(room, room.owner, "wait");
    return void ends.delete(room);
  }
  if (!ends.has(room)) ends.set(room, now() + steps[state].lasts * 1000);
  const undecided = guests.find(({ uid, cp_target }) => !isReal(uid) && !cp_target);
  if (state === "switch" && undecided && luck.next() < 0.2) chooseFor(room, undecided.uid);
  const covered = guests.find(({ cp_display }) => !cp_display);
  if (state === "result" && covered) return void (luck.next() < 0.4 && revealChoice(room, room.owner, covered.position));
  if (now() >= (ends.get(room) ?? 0)) enterStep(room, steps[state].next);
}

scheduleBots(1000, () => {
  for (const room of rooms.all.values()) {
    const { config, owner, list, closed } = room;
    if (config.types === "cp-love" && owner.simulated && list[0]?.uid === owner.uid && !closed) tryTransaction(() => lead(room));
  }
});
