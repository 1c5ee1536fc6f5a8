import type { Line, RoomPush } from "../../../wire/room";
import { pack } from "../../server/pack";
import { after } from "../../world/clock";
import { onlineIn, type Room } from "./Room";

/** What visitors are sent, ready for their lines. */
export const packed = (content: Line | RoomPush) => pack({ content });

/** For what all may know: it is encoded once, however many listen. */
export function tellAll(room: Room, content: Line | RoomPush, mayHear = (_uid: number) => true) {
  const frame = packed(content);
  for (const [uid, { tell }] of room.visitors) if (tell && mayHear(uid)) tell(frame);
}

const counting = new WeakSet<Room>();

/** People come and go faster than anybody reads: their number travels three times a second at most. */
export function tellOnline(room: Room) {
  if (counting.has(room)) return;
  counting.add(room);
  after(300, () => {
    counting.delete(room);
    tellAll(room, { name: "Room.Online", data: { num: onlineIn(room) } });
  });
}
