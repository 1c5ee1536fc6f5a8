/*
 * Checks that votes from two loads of the page are sent under different ids, while the tries of
 * one vote share theirs. Each `loadPage` builds a new `UnderGame` over a small made-up room and
 * returns a function that votes for the second seat.
 */
import { expect, test, vi } from "vitest";
import { Events } from "../../../../base/events";
import { Config } from "../../../../base/phone/Config";
import { Session } from "../../../../base/session/Session";
import type { RoomEvents } from "../../session/events";
import { readRoomConfig, readRoomSeat, upsertRecord } from "../../session/records";
import { UnderGame } from "./UnderGame";

// The user has the first of the two seats, so the vote for the second one is not refused as a vote
// for himself.
vi.spyOn(Session, "uid", "get").mockReturnValue(7);

/** Creates the game of a page that is loaded during a vote. */
function loadPage(round: number) {
  const config = upsertRecord(undefined, readRoomConfig, { un_state: "vote", un_count: round, un_strict: 1, un_current: -1 });
  const seats = [7, 8].map((uid, position) =>
    upsertRecord(undefined, readRoomSeat, { position, uid, un_aid: "3", un_origin: uid, un_enable: 3, un_vote: -1 }),
  );
  const room = {
    rid: 1,
    config,
    positions: seats,
    position: seats[0],
    events: new Events<RoomEvents>(),
    // `vote` calls this at its end even when the request has failed.
    loadConfig: async () => true,
  };
  const game = new UnderGame(room as never, new AbortController().signal);
  return () => game.vote(seats[1] as never);
}

test("a vote in a later round is not taken for one whose response got lost, though the page was loaded again", async () => {
  await Config.init();
  const sent: string[] = [];
  // Every request fails as if there were no network. Those without a `once` are not counted.
  vi.spyOn(globalThis, "fetch").mockImplementation(async (_, init) => {
    const once = new URLSearchParams(`${init?.body}`).get("once");
    if (once) sent.push(once);
    throw new TypeError("Failed to fetch");
  });
  for (const round of [0, 1]) await expect(loadPage(round)()).rejects.toThrow();
  // Two votes with two tries each make four requests, but only two different ids.
  expect([sent.length, new Set(sent).size]).toEqual([4, 2]);
});
