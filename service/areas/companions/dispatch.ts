import { ageOf } from "../../../wire/age";
import type { OpenOrderExtra } from "../../../wire/cards";
import { houseAccounts } from "../../../wire/houseAccounts";
import { type Account, accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { nextId, persistentMap } from "../../world/kept";
import { quoteUserText } from "../../world/quoteUserText";
import { Refusal } from "../../world/Refusal";
import { numberToSerial } from "../../world/serials";
import { sendMessage } from "../chat/messages";
import { changeRoom, roomChangeHooks } from "../room/changeRoom";
import type { Room } from "../room/Room";
import { rooms } from "../room/rooms";
import { roomFactProviders } from "../room/state";
import { skillSummariesOf } from "./companionSkills";
import { noteServed } from "./noteServed";
import { takesOrders } from "./offers";
import { findService, skillCidOfService } from "./services";

/** What the customer on the boss seat wishes, as the room's host sends it to companions. */
export interface DispatchRequest {
  boss: number;
  service: number;
  /** The services whose companions are invited. */
  push: number[];
  /** 0 for any. */
  sex: number;
  description: string;
}
interface Dispatch extends DispatchRequest {
  id: number;
  rid: number;
  at: number;
}

const dispatches = persistentMap<number, Dispatch>("dispatches");
/** How long a dispatch stays open. */
const patience = 30 * 60_000;
/** How long an ended dispatch is stored, so that messages about it can still show how it ended. */
const day = 86_400_000;

const isOver = ({ at }: Dispatch) => now() - at > patience;

/** The open dispatch of a room. It ends when the boss leaves his seat. */
export function dispatchIn(room: Room): Dispatch | undefined {
  const running = dispatches.get(room.order);
  const waits = running && !room.closed && room.list.at(-1)?.uid === running.boss;
  return waits && !isOver(running) ? running : undefined;
}

roomFactProviders.push((room) => ({ senderId: numberToSerial(dispatchIn(room)?.id ?? 0) }));

/** The id of the open dispatch that each room's clients last received, or 0. Compared to push only changes. */
const told = new WeakMap<Room, number>();
roomChangeHooks.push((room) => {
  const id = dispatchIn(room)?.id ?? 0;
  if (id === (told.get(room) ?? 0)) return;
  told.set(room, id);
  changeRoom(room, () => ({ op: "sync", uid: room.list[0]?.uid ?? 0 }));
});

/** 0: open, 1: expired, 2: ended by a user. */
export function dispatchStateOf(id: number): 0 | 1 | 2 {
  const dispatch = dispatches.get(id);
  const room = dispatch && rooms.all.get(dispatch.rid);
  if (!room || room.order !== id) return 2;
  if (dispatchIn(room)) return 0;
  return isOver(dispatch) ? 1 : 2;
}

/** Free companions who offer one of the services. Companions without any skill are invited to all. */
export function inviteesOf({ push, sex, boss }: Dispatch): Account[] {
  const wanted = new Set(push.map(skillCidOfService));
  const offers = (who: Account) => {
    const skills = skillSummariesOf(who);
    return !skills.length || skills.some(({ cid }) => wanted.has(cid));
  };
  return [...accounts.all.values()].filter(
    (who) => who.uid !== boss && takesOrders(who) && (!sex || who.sex === sex) && offers(who),
  );
}

/** Sends the boss's wish to companions. Only the host of an order room may do so. */
export function sendDispatch(room: Room, host: Account, wish: DispatchRequest): number {
  const { config, list } = room;
  const service = findService(wish.service);
  if (config.types !== "order" || list[0]?.uid !== host.uid) throw new Refusal("只有主持才能派单");
  if (!wish.boss || list.at(-1)?.uid !== wish.boss) throw new Refusal("老板已经离开老板位");
  if (dispatchIn(room)) throw new Refusal("请先结束正在进行的派单");
  if (!service) throw new Refusal("请选择服务");
  for (const [old, { at }] of dispatches) if (now() - at > day) dispatches.delete(old);
  const id = nextId("dispatch");
  const dispatch = dispatches.add(id, { ...wish, id, rid: config.rid, at: now() });
  changeRoom(room, () => void (room.order = id));
  for (const who of inviteesOf(dispatch)) if (!who.simulated && who !== host) tell(who, room, dispatch);
  return id;
}

function tell(who: Account, { config }: Room, { id, service, boss, description, at }: Dispatch) {
  const customer = accounts.get(boss);
  const skill = findService(service);
  if (!customer || !skill) return;
  const extra: OpenOrderExtra = {
    "order.id": numberToSerial(id),
    "order.category": skill.name,
    "order.description": description,
    "order.icon": `skill/${skillCidOfService(service)}.webp`,
    "order.cid": `${skillCidOfService(service)}`,
    "order.dateline": Math.floor(at / 1000),
    "room.rid": config.rid,
    "room.name": config.name,
    "profile.icon": customer.icon,
    "profile.name": customer.name,
    "profile.title": customer.title,
    "profile.age": ageOf(customer.birthday, now()),
    "profile.sex": customer.sex,
  };
  const text = `${quoteUserText(config.name)}派单：${skill.name}${description && `，${quoteUserText(description)}`}`;
  sendMessage(houseAccounts.dispatcher, who.uid, { content: text, extra: JSON.stringify(extra) });
}

export function endDispatch(room: Room) {
  const { at } = dispatches.get(room.order) ?? { at: now() };
  changeRoom(room, () => {
    noteServed(room, Math.min(now() - at, patience));
    room.order = 0;
  });
}
