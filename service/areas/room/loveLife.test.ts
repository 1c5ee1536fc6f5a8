import { expect, test } from "vitest";
import { accounts } from "../../world/accounts";
import { runBotsFor } from "../../world/botSchedule";
import { shiftClock } from "../../world/clock";
import "./loveLife";
import { chooseGuest } from "./love";
import { rooms } from "./rooms";
import { joinMic } from "./seats";
import { enterRoom, leaveRoom } from "./visits";

test("a simulated host leads a real guest through all steps of a dating evening, and ends it when he leaves", async () => {
  const [host, ben] = [accounts.create({ simulated: true }), accounts.create({ simulated: true, sex: 1 })];
  const ann = accounts.create({ sex: 2 });
  const room = rooms.create(host, { types: "cp-love" });
  for (const [position, who] of [host, ben, ann].entries()) {
    enterRoom(room, who);
    joinMic(room, who, position);
  }
  const steps = new Set<string>();
  const pass = async (seconds: number) => {
    for (let second = 0; second < seconds; second++) {
      await runBotsFor(1000);
      shiftClock(1000);
      const { cp_state } = room.config;
      if (cp_state === "switch" && !steps.has(cp_state)) chooseGuest(room, ann, 1);
      steps.add(cp_state);
    }
  };
  await pass(180);
  expect([...steps]).toEqual(["wait", "reward", "switch", "result"]);
  expect(room.lines.filter(({ user }) => user?.id === `${host.uid}`).length).toBeGreaterThan(3);
  leaveRoom(ann.uid);
  await pass(1);
  expect(room.config.cp_state).toBe("wait");
});
