import type { Line, RoomPush } from "../../../wire/room";
import { pack } from "../../server/pack";
import { isPlain } from "../../server/plain";
import { after } from "../../world/clock";
import { onlineIn, type Room, seenIn } from "./Room";

/** What visitors are sent, ready for their lines. */
export const packed = (content: Line | RoomPush) => pack({ content });

/** For what all may know: it is encoded once, however many listen. */
export function tellAll(room: Room, content: Line | RoomPush, mayHear = (_uid: number) => true) {
  const frame = packed(content);
  for (const [uid, { tell }] of room.visitors) if (tell && mayHear(uid)) tell(frame);
}

/** How popular the room looks, and how many people are there. */
export const onlineNews = (room: Room): RoomPush => ({
  name: "Room.Online",
  data: { num: onlineIn(room), ...(!isPlain && { people: seenIn(room).length }) },
});

const counting = new WeakSet<Room>();

/** People come and go faster than anybody reads: their number travels three times a second at most. */
export function tellOnline(room: Room) {
  if (counting.has(room)) return;
  counting.add(room);
  after(300, () => {
    counting.delete(room);
    tellAll(room, onlineNews(room));
  });
}
