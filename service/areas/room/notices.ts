import { type Notice, noticePushNames } from "../../../wire/notices";
import type { Account } from "../../world/accounts";
import { isUnlistedRoom, type Room } from "./Room";
import { rooms } from "./rooms";
import { tellAll } from "./tell";

/** The value in cents from which a gift is announced in all rooms. */
export const minAnnouncedCents = 10_000;

type Facts = Omit<Notice, "uname" | "uicon" | "uvip" | "utitle" | "rid" | "rname">;

/** Announces an event of one room in all rooms. An unlisted room is not named. */
export function announceInAllRooms(room: Room, { name, icon, vip, title }: Account, facts: Facts, to?: Account) {
  const place = isUnlistedRoom(room) ? { rid: 0, rname: "" } : { rid: room.config.rid, rname: room.config.name };
  const who = { uname: name, uicon: icon, uvip: vip, utitle: title };
  const other = to && { toname: to.name, toicon: to.icon, tovip: to.vip, totitle: to.title };
  const data: Notice = { ...facts, ...who, ...other, ...place };
  for (const one of rooms.all.values()) tellAll(one, { name: noticePushNames[facts.type], data });
}
