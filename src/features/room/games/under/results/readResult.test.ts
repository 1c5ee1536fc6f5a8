import { expect, test } from "vitest";
import { readPosition, renew } from "../../../session/records";
import { readEnd, readVote } from "./readResult";

const roles = ["populace", "under_loser", "populace_loser", "under", "", "populace"];
/** The fifth seat is free, and the sixth player has left the room. */
const seats = roles.map((un_role, position) =>
  renew(undefined, readPosition, { position, uid: position < 4 ? position + 1 : 0, un_role, un_origin: position === 5 ? 9 : 0 }),
);
const at = (players: { position: number }[]) => players.map(({ position }) => position);

test.each([
  ["populace", "Populace", [0, 2, 5], "Under", [1, 3]],
  ["under", "Under", [1, 3], "Populace", [0, 2, 5]],
])("when the side %s wins, it comes first with its word and all its players", (success, first, won, second, lost) => {
  const words = { Populace: "包子", Under: "饺子" } as Record<string, string>;
  const { winner, loser } = readEnd({ success, populace: "包子", under: "饺子" }, seats);
  expect([winner.name, winner.word, at(winner.players)]).toEqual([first, words[first], won]);
  expect([loser.name, loser.word, at(loser.players)]).toEqual([second, words[second], lost]);
});

test("a vote names who is out only when somebody is, and leaves out seats that are not there", () => {
  const votes = { 1: ["0", 2, 77], 99: [1] };
  expect(readVote({ type: "loser", votes, data: ["1"] }, seats)).toMatchObject({
    out: { position: 1, role: "Under_Loser" },
    rows: [{ player: { position: 1 }, voters: [{ position: 0 }, { position: 2 }] }],
  });
  for (const told of [{ type: "pk", data: [1] }, { type: "loser", data: [-1] }, { type: "loser" }])
    expect(readVote({ votes, ...told }, seats)?.out).toBeUndefined();
  for (const told of [{ type: "pk", votes: {} }, { type: "pk" }, { votes }]) expect(readVote(told, seats)).toBeUndefined();
});
