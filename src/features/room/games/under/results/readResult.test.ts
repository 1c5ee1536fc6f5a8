/*
 * Checks how raw result events become the data of the two dialogs. Six prepared seats serve all
 * cases, and the players found are compared by their positions.
 */
import { expect, test } from "vitest";
import { readRoomSeat, upsertRecord } from "../../../session/records";
import { readGameResult, readVote } from "./readResult";

/**
 * The index is the seat's position. Roles with and without "_loser" are mixed, so that sides must
 * be matched by the start of the role.
 */
const roles = ["populace", "under_loser", "populace_loser", "under", "", "populace"];
/** The fifth seat is free, and the sixth player has left the room. */
const seats = roles.map((un_role, position) =>
  upsertRecord(undefined, readRoomSeat, {
    position,
    uid: position < 4 ? position + 1 : 0,
    un_role,
    un_origin: position === 5 ? 9 : 0,
  }),
);
const at = (players: { position: number }[]) => players.map(({ position }) => position);

test.each([
  ["populace", [0, 2, 5], "under", [1, 3]],
  ["under", [1, 3], "populace", [0, 2, 5]],
] as const)("when the side %s wins, it comes first with its word and all its players", (success, won, other, lost) => {
  const words = { populace: "包子", under: "饺子" };
  const { winner, loser } = readGameResult({ success, ...words }, seats);
  expect([winner.name, winner.word, at(winner.players)]).toEqual([success, words[success], won]);
  expect([loser.name, loser.word, at(loser.players)]).toEqual([other, words[other], lost]);
});

test("a vote names the player who is out only if there is one, and skips seats that do not exist", () => {
  // Seats 77 and 99 do not exist and must vanish; "0" as text and 2 as a number must both be
  // found.
  const votes = { 1: ["0", 2, 77], 99: [1] };
  expect(readVote({ type: "loser", votes, data: ["1"] }, seats)).toMatchObject({
    out: { position: 1, role: "under_loser" },
    rows: [{ player: { position: 1 }, voters: [{ position: 0 }, { position: 2 }] }],
  });
  // Nobody is out in a tie, with seat -1, or without data.
  for (const told of [{ type: "pk", data: [1] }, { type: "loser", data: [-1] }, { type: "loser" }])
    expect(readVote({ votes, ...told }, seats)?.out).toBeUndefined();
  // Empty votes, missing votes and a missing outcome each give no result.
  for (const told of [{ type: "pk", votes: {} }, { type: "pk" }, { votes }]) expect(readVote(told, seats)).toBeUndefined();
});
