import { expect, test } from "vitest";
import { somebody } from "../../server/testClient";
import { accounts } from "../../world/accounts";
import "./manageApi";
import { rooms } from "./rooms";
import { joinQueue } from "./seats";
import { enter } from "./visits";

test("where everybody may sit down nobody is left in a queue", async () => {
  const [host, guest] = [somebody(), accounts.create()];
  const room = rooms.create(host.me, { mode: "lock" });
  enter(room, guest);
  joinQueue(room, guest);
  await host.ask("room/setting", new URLSearchParams({ rid: `${room.config.rid}`, type: "mode", value: "1" }));
  expect(room.queue).toEqual([]);
});
