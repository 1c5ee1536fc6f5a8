import { DiskTable } from "../../world/kept";
import type { Room, StoredRoomLine } from "./Room";

/** Copies of the rooms, stored on each change. The rooms themselves contain connections, which cannot be stored. */
const copies = new DiskTable<ReturnType<typeof copyOf>>("rooms");
const talk = new DiskTable<StoredRoomLine>("talk");

/** How many chat messages of a room are kept. The next one replaces the oldest. */
export const maxStoredLines = 50;

const copyOf = ({ owner, visitors, play, lines, managers, admitted, silenced, hidden, cheers, ...rest }: Room) => ({
  ...rest,
  owner: owner.uid,
  managers: [...managers],
  admitted: [...admitted],
  silenced: [...silenced],
  hidden: [...hidden],
});

export const saveRoom = (room: Room) => copies.put(copyOf(room), 0, room.config.rid);

export const saveRoomLine = ({ config }: Room, line: StoredRoomLine) =>
  talk.put(line, config.rid, line.messageId % maxStoredLines);

export function forgetLines(room: Room) {
  for (const { messageId } of room.lines) talk.put(undefined, room.config.rid, messageId % maxStoredLines);
  room.lines = [];
}

/** All rooms as they were when the service ended. */
export const storedRoomCopies = () => copies.after(0, 0, Number.MAX_SAFE_INTEGER);

/** Restores a room from its copy. Its visitors and its game come later. */
export function restoreRoom(room: Room, { owner: _, managers, admitted, silenced, hidden, ...rest }: ReturnType<typeof copyOf>) {
  Object.assign(room, rest, {
    play: undefined,
    managers: new Map(managers),
    admitted: new Set(admitted),
    silenced: new Set(silenced),
    hidden: new Set(hidden),
    lines: talk.after(room.config.rid, -1, maxStoredLines).sort((one, other) => one.messageId - other.messageId),
  });
}
