/*
 * Checks that room/idleorderroom chooses between two free order rooms by the skill of the
 * companion inside.
 */
import { expect, test } from "vitest";
import { createTestUser } from "../../server/testClient";
import { accounts } from "../../world/accounts";
import { rooms } from "../room/rooms";
import { enterRoom } from "../room/visits";
import { saveCompanionSkill, serviceOptionsFor } from "./companionSkills";
import "./companionsApi";

test("a user who looks for a skill is sent to a free order room with a companion for it", async () => {
  const [king, songs] = [2, 3].map((cid) => {
    const who = accounts.create({ role: 3 });
    saveCompanionSkill(who, {
      cid,
      level: "",
      photos: [],
      voice: "",
      description: "",
      tags: [],
      ways: serviceOptionsFor(cid, 1000),
    });
    const room = rooms.create(accounts.create(), { types: "order", mode: "lock", reception: 1, paier: 1 });
    enterRoom(room, who);
    return room.config.rid;
  });
  const { ask } = createTestUser();
  const find = async (pid: string) => (await ask("room/idleorderroom", new URLSearchParams({ pid, type: "game" }))).data;
  // The argument is a service number, not a skill: 21 leads to skill 2 and 31 to skill 3. Both
  // rooms are free for both requests, so only the companions can decide.
  expect([await find("21"), await find("31")]).toEqual([`${king}`, `${songs}`]);
});
