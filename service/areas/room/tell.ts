import type { RoomChatMessage, RoomPush } from "../../../wire/room";
import { pack } from "../../server/pack";
import { isContractOnly } from "../../server/plain";
import { setWorldTimeout } from "../../world/clock";
import { displayedOnlineCount, type Room, visibleVisitors } from "./Room";

/** Encodes a message for the connections of visitors. */
export const packForRoom = (content: RoomChatMessage | RoomPush) => pack({ content });

/** Sends the same message to all visitors who may get it. Encodes it only once. */
export function tellAll(room: Room, content: RoomChatMessage | RoomPush, mayHear = (_uid: number) => true) {
  const frame = packForRoom(content);
  for (const [uid, { tell }] of room.visitors) if (tell && mayHear(uid)) tell(frame);
}

/** How popular the room looks, and how many people are there. */
export const onlineNews = (room: Room): RoomPush => ({
  name: "Room.Online",
  data: { num: displayedOnlineCount(room), ...(!isContractOnly && { people: visibleVisitors(room).length }) },
});

const counting = new WeakSet<Room>();

/** Sends the number of visitors to all of them, at most about three times a second. */
export function tellOnline(room: Room) {
  if (counting.has(room)) return;
  counting.add(room);
  setWorldTimeout(300, () => {
    counting.delete(room);
    tellAll(room, onlineNews(room));
  });
}
