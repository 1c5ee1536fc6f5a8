import { legacyOwnRoomStates, ownKinds } from "../../../wire/ownRooms";
import { roomProperties } from "../../../wire/room";
import { oneOf, toBool, toInt, toItems, toList, toObject, toText } from "../../base/read";
import { ask, askReply } from "../../base/requests/ask";

/** Loads the kinds of rooms that the user may have, each with his own room; `rid` is 0 without one. */
export async function loadOwnRooms() {
  const { isVerify, data } = await askReply("room/hasPurviewV2/", { query: { version: 1 } });
  const rooms = toItems(data, ({ display, rid, deleted }) => ({
    display: oneOf(ownKinds, display),
    rid: toInt(rid),
    deleted: toInt(deleted),
  }));
  return { isVerified: toBool(isVerify), rooms };
}
export type OwnRoom = Awaited<ReturnType<typeof loadOwnRooms>>["rooms"][number];

/** Loads the user's rights by the older rules, which allow each user a single room. */
export async function loadPurview() {
  const { data, rid } = await askReply("room/hasPurview/", { query: { version: 2 } });
  return { state: oneOf(legacyOwnRoomStates, data), rid: toInt(rid) };
}

export const hasEnoughFriends = async (count: number) =>
  toList(await ask("friend/data", { form: { type: "friend", page: 1, pageSize: count + 1 } })).length >= count;

export const reopenRoom = (rid: number) => ask("room/close", { form: { rid, deleted: false } });

/** Creates a room and returns its id. Without `wishes` it still has to be set up. */
export const createOwnRoom = async (wishes?: { type: string; subject: string }) =>
  toInt(await ask("room/new", { form: wishes ? { display: "private", version: 2, ...wishes } : {} }));

export const loadHotTitles = async (type: string, signal: AbortSignal) =>
  toList(await ask("room/getCreateTags", { form: { type }, signal })).map((title) => toText(title));

export async function loadRoomSettings(rid: number, signal?: AbortSignal) {
  const { data, types } = await askReply("room/info/", { query: { rid, version: 3 }, signal });
  const info = toObject(data);
  return {
    property: oneOf(roomProperties, info.property, "private"),
    prefix: toText(info.prefix),
    name: toText(info.name),
    description: toText(info.description),
    type: toText(info.type),
    password: toText(info.password),
    icon: toText(info.icon),
    closeBox: toBool(info.close_box),
    /** Sent back unchanged, like `paier`: only the service knows what they mean. */
    reception: `${info.reception ?? 0}`,
    paier: `${info.paier ?? 0}`,
    /** The mode of a werewolf game; 1 if none was chosen. In other rooms the field means something else. */
    mode: toText(info.type) === "wolf" ? toInt(info.mode, 1) : 1,
    categories: toItems(types, ({ label, val }) => ({ label: toText(label), key: toText(val) })),
  };
}
export type RoomSettings = Awaited<ReturnType<typeof loadRoomSettings>>;

/** Opens the user's closed room again under another title. Its other settings stay. */
export async function reopenRoomAs(rid: number, wishes: { type: string; name: string }) {
  const { icon, prefix, description, password, reception, paier } = await loadRoomSettings(rid);
  const kept = { icon, prefix, description, password, reception, paier };
  await ask("room/create", { form: { rid, ...kept, ...wishes, clientVersion: 1 } });
}

export const saveRoomSettings = (rid: number, { property: _, categories, closeBox, mode, ...settings }: RoomSettings) =>
  ask("room/create", { form: { rid, ...settings, close_box: closeBox, m: mode, clientVersion: 2 } });
