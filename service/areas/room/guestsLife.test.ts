import { expect, test } from "vitest";
import { accounts } from "../../world/accounts";
import { sendMessage } from "../chat/messages";
import "../../world/people";
import { live } from "../../world/habits";
import { rooms } from "./rooms";
import { enter, leave } from "./visits";
import "./guestsLife";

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
