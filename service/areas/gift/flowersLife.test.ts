/*
 * Runs the bots' actions in a room with one user on a seat, and checks who gave the gifts that its
 * messages show. `./flowersLife` is imported for its effect alone, which is to add its action to
 * `botActionHooks`.
 */
import { expect, test } from "vitest";
import { accounts } from "../../world/accounts";
import { rooms } from "../room/rooms";
import { botActionHooks } from "../room/roomsLife";
import { joinMic } from "../room/seats";
import { enterRoom } from "../room/visits";
import "./flowersLife";

test("simulated visitors give gifts to users on seats, real ones never do by themselves", () => {
  const [singer, fan, guest] = [{}, { simulated: true }, {}].map((facts) => accounts.create(facts));
  if (!singer || !fan || !guest) throw new Error("Nobody there");
  const room = rooms.create(singer);
  for (const who of [singer, fan, guest]) enterRoom(room, who);
  joinMic(room, singer, 0);
  // A turn gives nothing if the visitor picked at random isn't simulated, so one turn wouldn't be
  // enough.
  for (let turn = 0; turn < 30; turn++) for (const act of botActionHooks) act(room);
  const gifts = room.lines.filter(({ extra }) => extra.type === "package");
  expect(gifts.length).toBeGreaterThan(0);
  for (const { extra } of gifts) expect(extra).toMatchObject({ uid: fan.uid, uids: [singer.uid] });
});
