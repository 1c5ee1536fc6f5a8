import type { Account } from "../../world/accounts";
import { presence, type VisitedRoom } from "../../world/presence";
import { Refusal } from "../../world/Refusal";
import { forgetLines, saveRoom } from "./kept";
import { gameRegistrationHooks, setGame } from "./plays";
import { hasRoomPurview, isUnlistedRoom, makeRoom, type Room, type RoomSetup } from "./Room";

const all = new Map<number, Room>();
gameRegistrationHooks.push((name) => {
  for (const room of all.values()) if (room.config.type === name && !room.game) setGame(room, name);
});

/** All rooms of this world, by number. A person's first room has his own. */
export const rooms = {
  all,
  create(owner: Account, facts: RoomSetup = {}): Room {
    let rid = facts.rid ?? owner.uid;
    while (all.has(rid)) rid += 500_000_000;
    const room = makeRoom(owner, { ...facts, rid });
    all.set(rid, room);
    saveRoom(room);
    setGame(room, room.config.type);
    return room;
  },
  /** Nothing stays in an empty room of those who had it before. */
  renew(room: Room, facts: RoomSetup) {
    const { rid, version } = room.config;
    setGame(room, "");
    forgetLines(room);
    Object.assign(room, { call: undefined }, makeRoom(room.owner, { ...facts, rid }));
    room.config.version = version;
    setGame(room, room.config.type);
  },
  find(rid: number): Room {
    const room = all.get(rid);
    if (!room) throw new Refusal("房间不存在");
    return room;
  },
  /** For what anybody may read of a room. Who only guessed the number of a hidden one finds none, and a locked one is for those it let in. */
  findFor(uid: number | undefined, rid: number): Room {
    const room = rooms.find(rid);
    const isInside = uid !== undefined && (room.visitors.has(uid) || hasRoomPurview(room, uid, "admin"));
    if (isInside) return room;
    if (isUnlistedRoom(room)) return rooms.find(0);
    if (room.password && !room.admitted.has(uid ?? 0)) throw new Refusal("房间已上锁，输入密码后才能查看");
    return room;
  },
  /** The one room that somebody is in. */
  of(uid: number): Room | undefined {
    const whereabouts = presence.roomOf(uid);
    return whereabouts && all.get(whereabouts.rid);
  },
  /** The one in which strangers may see him. */
  seenOf(uid: number): Room | undefined {
    const room = rooms.of(uid);
    return room && !isUnlistedRoom(room) && !room.hidden.has(uid) ? room : undefined;
  },
  /** What lists of people say of it. */
  whereaboutsOf(uid: number): VisitedRoom | undefined {
    const [room, whereabouts] = [rooms.seenOf(uid), presence.roomOf(uid)];
    return room && whereabouts && { ...whereabouts, icon: room.config.icon };
  },
};
