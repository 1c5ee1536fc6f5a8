import type { RoomConfig, RoomFactFields, RoomState, RoomStateFields, Seat } from "../../../wire/room";
import { displayedOnlineCount, purviewOf, type Room, seatOf, visibleVisitors } from "./Room";
import { guardsIn } from "./roomGuards";

/**
 * Fields that other areas add to a room's state for all: `roomStateProviders.push((room) => ({ ju_config:
 * scripts.get(room) }))`.
 */
export const roomStateProviders: ((room: Room) => Partial<RoomStateFields>)[] = [];
/** Fields that other areas add, sent only if a client requests them. After a change, send "sync" so that clients do. */
export const roomFactProviders: ((room: Room) => Partial<RoomFactFields>)[] = [];
export const factsOf = (room: Room): RoomFactFields => Object.assign({}, ...roomFactProviders.map((tell) => tell(room)));
/** Fields of a room's `config` that other areas replace. */
export const roomConfigProviders: ((room: Room) => Partial<RoomConfig>)[] = [];

/** Hides whom the seat's user has chosen until it is revealed. The seat's own number only says that he has chosen. */
const veiled = (seat: Seat): Seat => (seat.cp_target && !seat.cp_display ? { ...seat, cp_target: seat.position } : seat);

/** The part of a room's state that all may know. */
export function sharedRoomState(room: Room) {
  const { list, managers, queue } = room;
  const { prefix: _, close_box: __, ...config } = room.config;
  const added: RoomStateFields = Object.assign({}, ...roomStateProviders.map((show) => show(room)));
  const configured: Partial<RoomConfig> = Object.assign({}, ...roomConfigProviders.map((show) => show(room)));
  const uidsOf = (boss: boolean) => queue.filter((waiting) => waiting.boss === boss).map((waiting) => waiting.uid);
  return {
    config: {
      ...config,
      ...configured,
      real: visibleVisitors(room).length,
      online_num: displayedOnlineCount(room),
      game: room.game,
    },
    list: list.map(veiled),
    admins: [...managers.keys()],
    wait: uidsOf(false),
    waitForBoss: uidsOf(true),
    match: { status: room.call ? 1 : 0 },
    ...added,
  };
}

/** The part of a room's state that only this user may know, or that is true for him alone. */
export function personalRoomState(room: Room, uid: number, isEntry = false) {
  const { play, list } = room;
  const ownSeat = (seat: Seat) => ({ ...(seat.uid === uid && { cp_target: seat.cp_target }), ...play?.seat(seat, uid) });
  return {
    config: play?.config(uid, isEntry),
    list: play || list.some((seat) => seat.cp_target) ? list.map(ownSeat) : [],
    beside: {
      purview: purviewOf(room, uid),
      defends: guardsIn(room)
        .filter((guard) => guard.uid === uid)
        .map(({ level }) => level),
    },
  };
}

/** Whether the user has no seat, rank or role in the game. `personalRoomState` is the same for all such users. */
export const isOnlooker = (room: Room, uid: number) =>
  (!room.play || room.play.isWatching?.(uid) === true) &&
  !seatOf(room, uid) &&
  !room.guards.some((guard) => guard.uid === uid) &&
  purviewOf(room, uid) === "normal";

export const mergeRoomState = (
  common: ReturnType<typeof sharedRoomState>,
  own: ReturnType<typeof personalRoomState>,
): RoomState => ({
  ...common,
  ...own.beside,
  config: { ...common.config, ...own.config },
  list: common.list.map((seat, position) => ({ ...seat, ...own.list[position] })),
});

/** A room's whole state for a user who comes in. */
export const stateFor = (room: Room, uid: number) => mergeRoomState(sharedRoomState(room), personalRoomState(room, uid, true));
