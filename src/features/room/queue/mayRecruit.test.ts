import { expect, test } from "vitest";
import type { ChatRoomData } from "../session/ChatRoomData";
import { mayRecruit } from "./mayRecruit";

const free = [{ uid: 1 }, { uid: 0 }];
const calls = (roles: string[], match = 1) => new Map([["match_config", { match, roles }]]);
const admin = { position: { position: 1 }, data: calls(["admin"]), positions: free, purview: "admin" };
const leader = { ...admin, position: { position: 0 }, data: calls(["gameadmin"]), game: {} };

test.each([
  ["a seated manager", admin, true],
  ["one without a seat", { ...admin, position: undefined }, false],
  ["one in a full room", { ...admin, positions: [{ uid: 1 }] }, false],
  ["one where nobody is matched", { ...admin, data: calls(["admin"], 0) }, false],
  ["a rank that is not named", { ...admin, purview: "superadmin" }, false],
  ["who leads a game", leader, true],
  ["who plays along", { ...leader, position: { position: 1 } }, false],
  ["who was made its admin", { ...leader, position: { position: 1 }, game: { isAdmin: true } }, true],
  ["anybody while it runs", { ...leader, game: { isRunning: true } }, false],
  ["anybody while a running game takes players", { ...leader, game: { isRunning: true, takesPlayers: true } }, true],
  ["the first seat without a game", { ...leader, game: undefined }, false],
])("%s", (_, room, may) => {
  expect(mayRecruit(room as unknown as ChatRoomData)).toBe(may);
});
