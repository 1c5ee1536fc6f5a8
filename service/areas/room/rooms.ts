import type { Account } from "../../world/accounts";
import { presence, type VisitedRoom } from "../../world/presence";
import { Refusal } from "../../world/Refusal";
import { gameRegistrationHooks, startRoomGame } from "./activeGames";
import { restoreOnError } from "./changeRoom";
import { forgetLines, saveRoom } from "./kept";
import { hasRoomPurview, isUnlistedRoom, makeRoom, type Room, type RoomSetup } from "./Room";

const all = new Map<number, Room>();
gameRegistrationHooks.push((name) => {
  for (const room of all.values()) if (room.config.type === name && !room.game) startRoomGame(room, name);
});

/** All rooms, by number. A user's first room has his uid as its number. */
export const rooms = {
  all,
  create(owner: Account, facts: RoomSetup = {}): Room {
    let rid = facts.rid ?? owner.uid;
    while (all.has(rid)) rid += 500_000_000;
    const room = makeRoom(owner, { ...facts, rid });
    all.set(rid, room);
    saveRoom(room);
    startRoomGame(room, room.config.type);
    return room;
  },
  /** Makes a room new again. Nothing is left of its chat, game and settings. */
  renew(room: Room, facts: RoomSetup) {
    const { rid, version } = room.config;
    restoreOnError(room);
    startRoomGame(room, "");
    forgetLines(room);
    Object.assign(room, { call: undefined }, makeRoom(room.owner, { ...facts, rid }));
    room.config.version = version;
    startRoomGame(room, room.config.type);
  },
  find(rid: number): Room {
    const room = all.get(rid);
    if (!room) throw new Refusal("房间不存在");
    return room;
  },
  /**
   * The room for data that any user may read. Strangers find no unlisted room, whose number they may have guessed, and
   * cannot read a locked one.
   */
  findFor(uid: number | undefined, rid: number): Room {
    const room = rooms.find(rid);
    const isInside = uid !== undefined && (room.visitors.has(uid) || hasRoomPurview(room, uid, "admin"));
    if (isInside) return room;
    if (isUnlistedRoom(room)) return rooms.find(0);
    if (room.password && !room.admitted.has(uid ?? 0)) throw new Refusal("房间已上锁，输入密码后才能查看");
    return room;
  },
  /** The room that the user is in. He can only be in one. */
  of(uid: number): Room | undefined {
    const whereabouts = presence.roomOf(uid);
    return whereabouts && all.get(whereabouts.rid);
  },
  /** The room that the user is in, unless it is unlisted or he is hidden there. */
  seenOf(uid: number): Room | undefined {
    const room = rooms.of(uid);
    return room && !isUnlistedRoom(room) && !room.hidden.has(uid) ? room : undefined;
  },
  /** The user's room as lists of people show it. */
  whereaboutsOf(uid: number): VisitedRoom | undefined {
    const [room, whereabouts] = [rooms.seenOf(uid), presence.roomOf(uid)];
    return room && whereabouts && { ...whereabouts, icon: room.config.icon };
  },
};
