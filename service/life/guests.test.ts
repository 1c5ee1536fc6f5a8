import { expect, test } from "vitest";
import { sendMessage } from "../im/messages";
import { accounts } from "../world/accounts";
import "../world/people";
import { rooms } from "../world/rooms/rooms";
import { enter, leave } from "../world/rooms/visits";
import { live } from "./clock";
import "./guests";

test("a friend who is asked into a room comes, and stays as long as somebody real is there", async () => {
  const ann = accounts.create({ name: "阿柚" });
  const friend = [...accounts.all.values()].findLast(({ simulated }) => simulated)?.uid ?? 0;
  const room = rooms.create(ann, { property: "private" });
  enter(room, ann);
  sendMessage(ann.uid, friend, { content: "来玩", extra: JSON.stringify({ type: "invite_room", rid: room.config.rid }) });
  await live(4000);
  expect(room.visitors.has(friend)).toBe(true);
  leave(ann.uid);
  await live(1000);
  expect(room.visitors.size).toBe(0);
});
