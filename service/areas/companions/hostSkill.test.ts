import { expect, test } from "vitest";
import { accounts } from "../../world/accounts";
import { rooms } from "../room/rooms";
import { joinMic } from "../room/seats";
import { sharedRoomState } from "../room/state";
import { enterRoom } from "../room/visits";
import { saveCompanionSkill } from "./companionSkills";
import "./hostSkill";

test.each([
  ["king", 2],
  ["chook", 0],
  ["under", 2],
])("a room for %s shows its host's skill if it fits", (type, cid) => {
  const host = accounts.create({ role: 3 });
  saveCompanionSkill(host, { cid: 2, level: "星耀", photos: [], voice: "", description: "", tags: [], ways: [] });
  const room = rooms.create(host, { type });
  enterRoom(room, host);
  expect(sharedRoomState(room).config.cid).toBe(0);
  joinMic(room, host, 0);
  expect(sharedRoomState(room).config.cid).toBe(cid);
});
