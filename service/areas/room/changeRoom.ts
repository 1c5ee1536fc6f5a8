import type { Purview, RoomOperation, RoomUpdate } from "../../../wire/room";
import type { Account } from "../../world/accounts";
import { onRollback, transaction } from "../../world/kept";
import { Refusal } from "../../world/Refusal";
import { saveRoom } from "./kept";
import { hasRoomPurview, type Room } from "./Room";
import { snapshotRoom } from "./snapshotRoom";
import { isOnlooker, mergeRoomState, personalRoomState, sharedRoomState } from "./state";
import { packForRoom } from "./tell";

/** The operation that is sent with the new state: the same for all, or one for each visitor. */
type Told = RoomOperation | ((uid: number) => RoomOperation | undefined) | undefined;
export type RoomEdit = () => Told;

/** Called after each change of a room. */
export const roomChangeHooks: ((room: Room) => void)[] = [];

/** Refuses users whose rank in the room is too low. */
export function requirePurview(room: Room, { uid }: Account, atLeast: Purview) {
  if (!hasRoomPurview(room, uid, atLeast)) throw new Refusal("你没有权限进行此操作");
}

/**
 * The only way to change a room: checks the rank of `by`, edits, raises the version and sends each visitor what he may
 * see. Without `by` the room itself makes the change. An error undoes the change, also if it comes later in the request.
 */
export function changeRoom(room: Room, edit: RoomEdit, by?: Account, atLeast: Purview = "normal") {
  if (by) requirePurview(room, by, atLeast);
  transaction(() => {
    restoreOnError(room);
    const told = edit();
    room.config.version++;
    saveRoom(room);
    showAll(room, told);
    for (const act of roomChangeHooks) act(room);
  });
}

const restored = new Set<Room>();

/** Restores the room as it is now if an error undoes the present transaction. */
export function restoreOnError(room: Room) {
  const restore = snapshotRoom(room);
  onRollback(() => {
    restore();
    room.play?.restored?.();
    if (restored.has(room)) return;
    restored.add(room);
    queueMicrotask(() => showRestored(room));
  });
}

/** Sends a restored room to all. The hooks also run again, because they may have acted on the undone state. */
function showRestored(room: Room) {
  try {
    changeRoom(room, () => undefined);
  } catch (error) {
    console.error(error);
  }
  restored.delete(room); // deleted last, or an error above would restore the room again and again
}

/** The room's state as some visitors may see it, and its encoded frames by the operation that they include. */
interface View {
  own: ReturnType<typeof personalRoomState>;
  frames: Map<string, Uint8Array>;
}

/** Sends the new state to all. Visitors who may see the same share one encoded frame, which keeps crowds cheap. */
function showAll(room: Room, told: Told) {
  const common = sharedRoomState(room);
  const views = new Map<string, View>();
  const viewOf = (uid: number) => {
    const own = personalRoomState(room, uid);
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
      const data: RoomUpdate = mergeRoomState(common, own);
      if (operation) data._options = operation;
      frame = packForRoom({ name: "room.refersh", data });
      frames.set(key, frame);
    }
    tell(frame);
  }
}
