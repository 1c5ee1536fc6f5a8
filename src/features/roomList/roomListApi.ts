import { playStates } from "../../../wire/discovery";
import { type RoomConfig, type RoomType, roomProperties, roomTypes } from "../../../wire/room";
import { oneOf, toInt, toItems, toObject, toText } from "../../base/read";
import { ask } from "../../base/requests/ask";
import { getRoundOnline } from "../../base/words/getRoundOnline";

export interface RoomItem {
  rid: number;
  name: string;
  icon: string;
  /** The frame around the room's picture. */
  effect: string;
  /** A short text below the picture. */
  prefix: string;
  hasPassword: boolean;
  tag: string;
  color: string;
  isFollowed: boolean;
  host: string;
  types: RoomType | undefined;
  property: RoomConfig["property"] | undefined;
  online: number;
  girls: number;
  boys: number;
  hasBoss: boolean;
  isGame: boolean;
  /** Whether the room's game has not begun yet. */
  waits: boolean;
}

/** Removes a prefix in brackets from a room's name, because it is meant for the staff. */
const nameOf = (name: string) => /^\[.*?\](.+)$/s.exec(name)?.[1] ?? name;

export const loadRooms = async (type: string, signal: AbortSignal): Promise<RoomItem[]> =>
  toItems(await ask("room/list/", { query: { type, v: 2 }, signal }), (room) => {
    const { label, color, isFollow } = toObject(room.typeName);
    const types = oneOf(roomTypes, room.types);
    if (toInt(room.rid) <= 0) return undefined;
    return {
      rid: toInt(room.rid),
      name: nameOf(toText(room.name)),
      icon: toText(room.icon),
      effect: toText(room.effect),
      prefix: toText(room.prefix),
      hasPassword: toInt(room.password) > 0,
      // a tag without a valid colour is not shown
      tag: /^#[\da-f]{6}$/i.test(toText(color)) ? toText(label) : "",
      color: toText(color),
      isFollowed: toInt(isFollow) > 0,
      host: toText(room.uname),
      types,
      property: oneOf(roomProperties, room.property),
      online: getRoundOnline(toInt(room.online_num), toInt(room.real), types),
      girls: toInt(room.num_girl),
      boys: toInt(room.num_boy),
      hasBoss: toInt(room.boss_uid) > 0,
      isGame: toInt(room.isgame) > 0,
      waits: oneOf(playStates, room.state) === "wait",
    };
  });
