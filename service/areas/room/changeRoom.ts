import type { Operation, Purview, RoomUpdate } from "../../../wire/room";
import type { Account } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { saveRoom } from "./kept";
import { hasRoomPurview, type Room } from "./Room";
import { commonOf, isOnlooker, joinState, ownOf } from "./state";
import { packForRoom } from "./tell";

/** What is told beside the new state: the same to all, or to each what he may know. */
type Told = Operation | ((uid: number) => Operation | undefined) | undefined;
export type Edit = () => Told;

/** What other areas do whenever a room has changed. */
export const roomChangeHooks: ((room: Room) => void)[] = [];

/** Refuses those who may not rule here. */
export function requirePurview(room: Room, { uid }: Account, atLeast: Purview) {
  if (!hasRoomPurview(room, uid, atLeast)) throw new Refusal("你没有权限进行此操作");
}

/**
 * The only way to change a room: checks the right, edits, raises the version and shows each visitor what he may see.
 * Without somebody who asks, the room itself does it. An edit that refuses must do so before it changes anything.
 */
export function changeRoom(room: Room, edit: Edit, by?: Account, atLeast: Purview = "normal") {
  if (by) requirePurview(room, by, atLeast);
  const told = edit();
  room.config.version++;
  saveRoom(room);
  showAll(room, told);
  for (const act of roomChangeHooks) act(room);
}

/** What some visitors may know, and their frames by what they are told beside it. */
interface View {
  own: ReturnType<typeof ownOf>;
  frames: Map<string, Uint8Array>;
}

/** Those who may know the same get the same frame: thousands of listeners cost one. */
function showAll(room: Room, told: Told) {
  const common = commonOf(room);
  const views = new Map<string, View>();
  const viewOf = (uid: number) => {
    const own = ownOf(room, uid);
    const key = JSON.stringify(own);
    const view: View = views.get(key) ?? { own, frames: new Map() };
    views.set(key, view);
    return view;
  };
  let onlookers: View | undefined;
  for (const [uid, { tell }] of room.visitors) {
    if (!tell) continue;
    const { own, frames } = isOnlooker(room, uid) ? (onlookers ??= viewOf(uid)) : viewOf(uid);
    const operation = typeof told === "function" ? told(uid) : told;
    const key = operation ? JSON.stringify(operation) : "";
    let frame = frames.get(key);
    if (!frame) {
      const data: RoomUpdate = joinState(common, own);
      if (operation) data._options = operation;
      frame = packForRoom({ name: "room.refersh", data });
      frames.set(key, frame);
    }
    tell(frame);
  }
}
