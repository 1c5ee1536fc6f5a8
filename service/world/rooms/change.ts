import type { Operation, Purview, Refresh, RoomState } from "../../../wire/room";
import type { Account } from "../accounts";
import { Refusal } from "../Refusal";
import { isAtLeast, onlineIn, purviewOf, type Room } from "./Room";

/** The room as one person may see it. */
export function stateFor(room: Room, uid: number): RoomState {
  const { config, list, managers, queue, guards, play, visitors } = room;
  const shownConfig = { ...config, real: visitors.size, online_num: onlineIn(room), game: play?.name ?? "" };
  const uidsOf = (boss: boolean) => queue.filter((waiting) => waiting.boss === boss).map((waiting) => waiting.uid);
  return {
    config: { ...shownConfig, ...play?.config(uid) },
    list: list.map((seat) => ({ ...seat, ...play?.seat(seat, uid) })),
    admins: [...managers.keys()],
    wait: uidsOf(false),
    waitForBoss: uidsOf(true),
    match: { status: room.recruits ? 1 : 0 },
    purview: purviewOf(room, uid),
    defends: guards.filter((guard) => guard.uid === uid).map(({ level }) => level),
  };
}

export function tellAll(room: Room, name: string, data: object) {
  for (const { tell } of room.visitors.values()) tell?.({ content: { name, data } });
}

export const tellOnline = (room: Room) => tellAll(room, "Room.Online", { num: onlineIn(room) });

/** Gives what is told beside the new state, if anything. */
export type Edit = () => Operation | undefined;

/**
 * The only way to change a room: checks the right, edits, raises the version and shows each visitor what he may see.
 * Without somebody who asks, the room itself does it. An edit that refuses must do so before it changes anything.
 */
export function change(room: Room, edit: Edit, by?: Account, atLeast: Purview = "normal") {
  if (by && !isAtLeast(room, by.uid, atLeast)) throw new Refusal("你没有权限进行此操作");
  const operation = edit();
  room.config.version++;
  for (const [uid, { tell }] of room.visitors) {
    const data: Refresh = stateFor(room, uid);
    if (operation) data._options = operation;
    tell?.({ content: { name: "room.refersh", data } });
  }
}
