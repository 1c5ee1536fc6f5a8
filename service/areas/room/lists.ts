import type { RoomType } from "../../../wire/room";
import { displayedOnlineCount, isUnlistedRoom, type Room, visibleVisitors } from "./Room";
import { rooms } from "./rooms";
import { tagColors } from "./tagColors";

interface Kind {
  name: string;
  /** Color of the tag on its rooms. */
  color: string;
  has(room: Room): boolean;
}

const types =
  (...names: RoomType[]) =>
  ({ config }: Room) =>
    names.includes(config.types);
const plays =
  (type: string) =>
  ({ config }: Room) =>
    config.type === type;

/** Kinds of rooms by type. A room belongs to the first one whose `has` is true. */
const kinds = new Map<string, Kind>([
  ["king", { name: "王者荣耀", color: tagColors.king, has: plays("king") }],
  ["chook", { name: "和平精英", color: tagColors.chook, has: plays("chook") }],
  ["under", { name: "谁是卧底", color: tagColors.under, has: plays("under") }],
  ["guess", { name: "你画我猜", color: tagColors.guess, has: plays("guess") }],
  ["wolf", { name: "狼人杀", color: tagColors.wolf, has: plays("wolf") }],
  ["juben", { name: "剧本杀", color: tagColors.juben, has: plays("juben") }],
  ["joy", { name: "娱乐", color: tagColors.joy, has: (room) => plays("game")(room) || types("joy")(room) }],
  ["radio", { name: "电台", color: tagColors.radio, has: types("radio", "radio-defend") }],
  ["cp", { name: "处对象", color: tagColors.love, has: (room) => plays("friends")(room) || types("cp", "cp-love")(room) }],
  ["order", { name: "点单", color: tagColors.order, has: types("order") }],
  ["auto", { name: "聊天", color: tagColors.chat, has: () => true }],
]);

/** Whether lists show the room. A password does not hide it. */
const isListed = (room: Room) => !room.closed && visibleVisitors(room).length > 0 && !isUnlistedRoom(room);

export function roomKindOf(room: Room) {
  for (const [type, { name, color, has }] of kinds) if (has(room)) return { type, name, color };
  throw new Error("A room without a kind");
}

/** Listed rooms of a type, the most popular first. "newActive" includes all types. */
export const roomsOfType = (type: string): Room[] =>
  [...rooms.all.values()]
    .filter((room) => isListed(room) && (type === "newActive" || roomKindOf(room).type === type))
    .sort((a, b) => displayedOnlineCount(b) - displayedOnlineCount(a) || a.config.rid - b.config.rid);

/** Names of tabs, by type. */
export const tabsOf = (...types: string[]) => Object.fromEntries(types.map((type) => [type, kinds.get(type)?.name ?? "热门"]));
