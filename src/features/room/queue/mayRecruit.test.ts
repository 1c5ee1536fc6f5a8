/*
 * Gives `mayRecruit` plain objects with just the fields it reads and checks its answer. The rows
 * spread one of two rooms in which recruiting is allowed, so a refusal comes from the field that
 * the row replaces.
 */
import { expect, test } from "vitest";
import type { ChatRoomData } from "../session/ChatRoomData";
import { mayRecruit } from "./mayRecruit";

/**
 * The entry with `uid` 0 is a free seat. Without one the function refuses everybody, as the third
 * row shows.
 */
const free = [{ uid: 1 }, { uid: 0 }];
const calls = (roles: string[], match = 1) => new Map([["match_config", { match, roles }]]);
const admin = { position: { position: 1 }, data: calls(["admin"]), positions: free, purview: "admin" };
/**
 * He keeps the purview "admin", which this list of roles lacks, so just the game's branch can let
 * him recruit.
 */
const leader = { ...admin, position: { position: 0 }, data: calls(["gameadmin"]), game: {} };

test.each([
  ["a seated manager", admin, true],
  ["a manager without a seat", { ...admin, position: undefined }, false],
  ["a manager in a full room", { ...admin, positions: [{ uid: 1 }] }, false],
  ["a manager in a room without matching", { ...admin, data: calls(["admin"], 0) }, false],
  ["a manager whose rank is not listed", { ...admin, purview: "superadmin" }, false],
  ["the player on the first seat of a game", leader, true],
  ["another player of a game", { ...leader, position: { position: 1 } }, false],
  ["a player who was made the game's admin", { ...leader, position: { position: 1 }, game: { isAdmin: true } }, true],
  ["the leader while the game runs", { ...leader, game: { isRunning: true } }, false],
  ["the leader while a running game takes players", { ...leader, game: { isRunning: true, takesPlayers: true } }, true],
  ["the user on the first seat without a game", { ...leader, game: undefined }, false],
])("%s", (_, room, may) => {
  expect(mayRecruit(room as unknown as ChatRoomData)).toBe(may);
});
