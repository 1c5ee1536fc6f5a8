import { expect, test } from "vitest";
import type { ChatRoomData } from "../session/ChatRoomData";
import { mayRecruit } from "./mayRecruit";

const free = [{ uid: 1 }, { uid: 0 }];
const admin = { position: { position: 1 }, isMatch: true, positions: free, matchRoles: ["admin"], purview: "Admin" };
const leader = { ...admin, position: { position: 0 }, matchRoles: ["gameadmin"], game: {} };

test.each([
  ["a seated manager", admin, true],
  ["one without a seat", { ...admin, position: undefined }, false],
  ["one in a full room", { ...admin, positions: [{ uid: 1 }] }, false],
  ["one where nobody is matched", { ...admin, isMatch: false }, false],
  ["a rank that is not named", { ...admin, purview: "SuperAdmin" }, false],
  ["who leads a game", leader, true],
  ["who plays along", { ...leader, position: { position: 1 } }, false],
  ["anybody while it runs", { ...leader, isGameStarted: true }, false],
  ["the first seat without a game", { ...leader, game: undefined }, false],
])("%s", (_, room, may) => {
  expect(mayRecruit({ isGameStarted: false, ...room } as unknown as ChatRoomData)).toBe(may);
});
