import { type RoomKind, roomKinds, roomSections } from "../../../wire/roomKinds";
import { displayedOnlineCount, isUnlistedRoom, type Room, visibleVisitors } from "./Room";
import { rooms } from "./rooms";

const games = { ...roomSections.black, ...roomSections.game };
const isGame = (type: string): type is keyof typeof games => Object.hasOwn(games, type);

/** Finds the kind of a room: its game, or else how people talk there. */
function kindOf({ config: { type, types } }: Room): RoomKind {
  if (isGame(type)) return type;
  if (type === "game" || types === "joy") return "joy";
  if (types === "radio" || types === "radio-defend") return "radio";
  if (type === "friends" || types === "cp" || types === "cp-love") return "cp";
  return types === "order" ? "order" : "auto";
}

/** Whether lists show the room. A password does not hide it. */
const isListed = (room: Room) => !room.closed && visibleVisitors(room).length > 0 && !isUnlistedRoom(room);

export function roomKindOf(room: Room) {
  const type = kindOf(room);
  return { type, ...roomKinds[type] };
}

/** Listed rooms of a type, the most popular first. "newActive" includes all types. */
export const roomsOfType = (type: string): Room[] =>
  [...rooms.all.values()]
    .filter((room) => isListed(room) && (type === "newActive" || kindOf(room) === type))
    .sort((a, b) => displayedOnlineCount(b) - displayedOnlineCount(a) || a.config.rid - b.config.rid);
