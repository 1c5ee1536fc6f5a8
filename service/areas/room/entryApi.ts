import { boostableRoomTypes, type RoomEntry } from "../../../wire/room";
import { minTitleToHide } from "../../../wire/vip";
import { api, publicApi } from "../../server/api";
import { accountRelations } from "../../world/accountRelations";
import type { Account } from "../../world/accounts";
import { now } from "../../world/clock";
import { Refusal } from "../../world/Refusal";
import { setClosed } from "./manage";
import type { Room } from "./Room";
import { rooms } from "./rooms";
import { factsOf, stateFor } from "./state";
import { hideInRoom, unhideInAllRooms, unhideInRoom } from "./stealth";
import { tellOnline } from "./tell";
import { checkMayEnterRoom } from "./visits";

const isProven: Record<Room["needVerify"], (me: Account) => boolean> = {
  0: () => true,
  1: ({ mobile }) => mobile !== "",
  2: ({ idcard }) => idcard >= 3,
};

/** Returns all that a visitor sees at first. */
api("room/config", ({ me, form }): RoomEntry => {
  const room = rooms.find(form.rid);
  checkMayEnterRoom(room, me, form.password);
  const { uid, name, icon } = room.owner;
  return {
    ...stateFor(room, me.uid),
    ...factsOf(room),
    socket: "", // empty: clients use their own address for rooms
    createor: { uid, name, icon, gameId: "", gameZone: "" },
    follow: accountRelations.isFollowing(me.uid, uid),
    need_verify: isProven[room.needVerify](me) ? 0 : room.needVerify,
  };
});

publicApi("room/description", ({ me, form }) => rooms.findFor(me?.uid, form.rid).description);

api("room/close", ({ me, form }) => setClosed(rooms.find(form.rid), me, form.deleted));

/** What the client offers the user: 2 to hide, 1 to show himself again. */
const stealth = (room: Room, uid: number) => (room.hidden.has(uid) ? 1 : 2);
api("room/getroomstealth", ({ me, form }) => ({
  stealth: me.title < minTitleToHide.inRooms ? 0 : stealth(rooms.find(form.rid), me.uid),
}));
api("room/roomstealth", ({ me, form }) => {
  const room = rooms.find(form.rid);
  if (me.title < minTitleToHide.inRooms) throw new Refusal("爵位达到公爵后才能隐身");
  if (form.hide) hideInRoom(room, me.uid);
  else if (me.title < 5) unhideInRoom(room, me.uid);
  else unhideInAllRooms(me.uid);
});

/** How long a user raises the room's popularity, in milliseconds. */
const cheering = 3_600_000;

api("room/addHot", ({ me, form }) => {
  const room = rooms.find(form.rid);
  if (!room.visitors.has(me.uid)) throw new Refusal("你不在房间内");
  if (!boostableRoomTypes.includes(room.config.types)) throw new Refusal("此房间不能冲人气");
  if ((room.cheers.get(me.uid) ?? 0) > now()) throw new Refusal("你已经为这个房间冲过人气了");
  room.cheers.set(me.uid, now() + cheering);
  tellOnline(room);
});
