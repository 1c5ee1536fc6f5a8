import type { GrabExtra } from "../../wire/cards";
import type { Account } from "../world/accounts";
import { now } from "../world/clock";
import { kept, next } from "../world/kept";
import type { Room } from "../world/rooms/Room";
import { rooms } from "../world/rooms/rooms";
import { skills } from "../world/skills";
import { sendMessage } from "./messages";

/** An order that waits in a room for a companion. */
interface Offer {
  rid: number;
  /** In milliseconds. */
  until: number;
}

const offers = kept<number, Offer>("offers");
const account = 100000021;
const patience = 10 * 60_000;
const day = 86_400_000;

/** Tells companions of somebody who looks for one. */
export function dispatch(boss: Account, room: Room, skill: number, companions: readonly number[]): number {
  for (const [id, { until }] of offers) if (now() - until > day) offers.delete(id);
  const id = next("offer");
  offers.add(id, { rid: room.config.rid, until: now() + patience });
  const { name = "", cid = 0 } = skills.get(skill) ?? {};
  const extra: GrabExtra = {
    ...{ "order.id": id, "order.category": name, "order.cid": `${cid}`, "order.icon": `skill/${cid}.webp` },
    ...{ "order.description": "要声音好听的，现在就能开始", "order.dateline": Math.floor(now() / 1000) },
    ...{ "room.rid": room.config.rid, "room.name": room.config.name },
    ...{ "profile.icon": boss.icon, "profile.name": boss.name, "profile.title": boss.title, "profile.sex": boss.sex },
    "profile.age": new Date(now()).getFullYear() - Number.parseInt(boss.birthday, 10) || 0,
  };
  for (const uid of companions) sendMessage(account, uid, { content: `${name} 派单`, extra: JSON.stringify(extra) });
  return id;
}

/** 0: open. 1: nobody came in time. 2: it is over. */
export function offerState(id: number): number {
  const offer = offers.get(id);
  const room = offer && rooms.all.get(offer.rid);
  if (!room || room.closed) return 2;
  return now() > offer.until ? 1 : 0;
}
