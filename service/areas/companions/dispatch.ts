import { ageOf } from "../../../wire/age";
import type { GrabExtra } from "../../../wire/cards";
import { houseAccounts } from "../../../wire/numbers";
import { type Account, accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { kept, next } from "../../world/kept";
import { quoted } from "../../world/quoted";
import { Refusal } from "../../world/Refusal";
import { serialOf } from "../../world/serials";
import { sendMessage } from "../chat/messages";
import { change, changed } from "../room/change";
import type { Room } from "../room/Room";
import { rooms } from "../room/rooms";
import { facts } from "../room/state";
import { skillsOf } from "./crafts";
import { takesOrders } from "./offers";
import { noteServed } from "./servedOrders";
import { findService, skillOf } from "./services";

/** What the boss of an order room would like. */
export interface Wish {
  boss: number;
  service: number;
  /** The services whose companions hear of it. */
  push: number[];
  /** 0 is anybody. */
  sex: number;
  description: string;
}
interface Dispatch extends Wish {
  id: number;
  rid: number;
  at: number;
}

const dispatches = kept<number, Dispatch>("dispatches");
/** After it nobody waits any more. */
const patience = 30 * 60_000;
/** So long messages that offered it tell how it ended. */
const day = 86_400_000;

const isOver = ({ at }: Dispatch) => now() - at > patience;

/** The order that companions may take in this room now. It ends with the boss who waits for them. */
export function dispatchIn(room: Room): Dispatch | undefined {
  const running = dispatches.get(room.order);
  const waits = running && !room.closed && room.list.at(-1)?.uid === running.boss;
  return waits && !isOver(running) ? running : undefined;
}

facts.push((room) => ({ senderId: serialOf(dispatchIn(room)?.id ?? 0) }));

/** The order that a room's host knows of: he may hand on another wish once the boss has gone. */
const told = new WeakMap<Room, number>();
changed.push((room) => {
  const id = dispatchIn(room)?.id ?? 0;
  if (id === (told.get(room) ?? 0)) return;
  told.set(room, id);
  change(room, () => ({ op: "sync", uid: room.list[0]?.uid ?? 0 }));
});

/** 0 while it is open, 1 when its time is over, 2 when somebody ended it. */
export function stateOf(id: number): 0 | 1 | 2 {
  const dispatch = dispatches.get(id);
  const room = dispatch && rooms.all.get(dispatch.rid);
  if (!room || room.order !== id) return 2;
  if (dispatchIn(room)) return 0;
  return isOver(dispatch) ? 1 : 2;
}

/** Companions who offer it and are free for it. One who has not said yet what he offers hears of all. */
export function invitedTo({ push, sex, boss }: Dispatch): Account[] {
  const wanted = new Set(push.map(skillOf));
  const offers = (who: Account) => {
    const skills = skillsOf(who);
    return !skills.length || skills.some(({ cid }) => wanted.has(cid));
  };
  return [...accounts.all.values()].filter(
    (who) => who.uid !== boss && takesOrders(who) && (!sex || who.sex === sex) && offers(who),
  );
}

/** The host of an order room hands the boss's wish to companions. */
export function sendDispatch(room: Room, host: Account, wish: Wish): number {
  const { config, list } = room;
  const service = findService(wish.service);
  if (config.types !== "order" || list[0]?.uid !== host.uid) throw new Refusal("只有主持才能派单");
  if (!wish.boss || list.at(-1)?.uid !== wish.boss) throw new Refusal("老板已经离开老板位");
  if (dispatchIn(room)) throw new Refusal("请先结束正在进行的派单");
  if (!service) throw new Refusal("请选择服务");
  for (const [old, { at }] of dispatches) if (now() - at > day) dispatches.delete(old);
  const id = next("dispatch");
  const dispatch = dispatches.add(id, { ...wish, id, rid: config.rid, at: now() });
  change(room, () => void (room.order = id));
  for (const who of invitedTo(dispatch)) if (!who.simulated && who !== host) tell(who, room, dispatch);
  return id;
}

function tell(who: Account, { config }: Room, { id, service, boss, description, at }: Dispatch) {
  const customer = accounts.get(boss);
  const skill = findService(service);
  if (!customer || !skill) return;
  const extra: GrabExtra = {
    "order.id": serialOf(id),
    "order.category": skill.name,
    "order.description": description,
    "order.icon": `skill/${skillOf(service)}.webp`,
    "order.cid": `${skillOf(service)}`,
    "order.dateline": Math.floor(at / 1000),
    "room.rid": config.rid,
    "room.name": config.name,
    "profile.icon": customer.icon,
    "profile.name": customer.name,
    "profile.title": customer.title,
    "profile.age": ageOf(customer.birthday, now()),
    "profile.sex": customer.sex,
  };
  const text = `${quoted(config.name)}派单：${skill.name}${description && `，${quoted(description)}`}`;
  sendMessage(houseAccounts.dispatcher, who.uid, { content: text, extra: JSON.stringify(extra) });
}

export function endDispatch(room: Room) {
  const { at } = dispatches.get(room.order) ?? { at: now() };
  change(room, () => {
    noteServed(room, Math.min(now() - at, patience));
    room.order = 0;
  });
}
