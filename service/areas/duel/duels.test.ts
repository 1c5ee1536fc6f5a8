/*
 * Plays whole duels through the real lobby, board and rules, with simulated time and without a
 * network. Pushes are caught in `told`, and `news` waits briefly, then empties it. That list and
 * the clock are shared by all tests, so a test that leaves pushes behind would disturb the next
 * one, which is why several end with a bare `news()`. Where a timer has to act, `shiftClock` moves
 * the time and `vi.waitFor` waits for the effect.
 */
import { EventEmitter } from "node:events";
import { expect, test, vi } from "vitest";
import type { WebSocket } from "ws";
import { appSockets } from "../../server/clientSockets";
import { type Account, accounts } from "../../world/accounts";
import { shiftClock } from "../../world/clock";
import { makeMove } from "./board";
import { darts } from "./darts";
import { type Duel, duelKey, opponentOf } from "./duels";
import { fiveInARow, winningRow } from "./fiveInARow";
import {
  enterLobby,
  joinLobby,
  leaveLobby,
  markDuelPlayerReady,
  openLobby,
  quitDuel,
  removeIdlePartner,
  switchLobbySocket,
} from "./lobby";
import type { Rules } from "./Rules";

type Told = [uid: number, name: string, data: Record<string, unknown>];
const told: Told[] = [];
// `told.push` returns the new length, so the mock always reports true, as if the push had reached
// a phone.
vi.spyOn(appSockets, "push").mockImplementation((uid, name, data) => told.push([uid, name, data as never]) > 0);

/** All pushes to both players since the last call. */
async function news() {
  // The short wait lets pushes arrive that are sent only after the current call has returned.
  await new Promise((done) => setTimeout(done, 5));
  // `splice(0)` returns the entries and empties the list in place. Of the data only `uids` is
  // kept, so tests of other fields must read `told` directly.
  return told.splice(0).map(([uid, name, { uids }]) => [uid, name, uids]);
}

const somebody = () => accounts.create().uid;

/**
 * Opens a lobby with both players in it and nobody ready. The check also removes the pushes of
 * this phase, so callers start with an empty list.
 */
async function lobby(isInvite: boolean): Promise<[Duel, number, number]> {
  const [payer, other] = [somebody(), somebody()];
  const duel = openLobby({ gid: "4", players: [payer, other], isInvite });
  enterLobby(duel, payer);
  enterLobby(duel, other);
  expect(await news()).toContainEqual([payer, "game.match", [payer, other]]);
  return [duel, payer, other];
}

test("both players begin, play by the rules and in turn, and get the result with the id of their next game", async () => {
  const [duel, payer, other] = await lobby(true);
  markDuelPlayerReady(other);
  markDuelPlayerReady(payer);
  // Each time a player gets ready, both are told who is ready so far, the payer first: twice
  // `[other]`, then twice `[other, payer]`.
  expect(await news()).toEqual(
    [[other], [other, payer]].flatMap((uids) => [payer, other].map((uid) => [uid, "game.sync", uids])),
  );
  // Side 0 has the first move, so side 1 may not make move 0.
  expect(makeMove(duel, 1, 0, 7)).toBe(false);
  // Even indexes belong to side 0. Afterwards it holds 0 to 3 and side 1 holds 20 to 23, four
  // stones each and no winner.
  for (const [index, point] of [0, 20, 1, 21, 2, 22, 3, 23].entries())
    expect(makeMove(duel, (index % 2) as 0 | 1, index, point)).toBe(true);
  // In order: a point already taken, two outside of 0 to 120, a fraction, a string and null.
  for (const wish of [3, -1, 121, 1.5, "4", null]) expect(makeMove(duel, 0, 8, wish)).toBe(false);
  // Point 4 is free, but move 7 has already been made, so a late or repeated request changes
  // nothing.
  expect(makeMove(duel, 0, 7, 4)).toBe(false);
  // Point 4 completes the row 0 to 4, and the game ends with side 0 as winner.
  expect(makeMove(duel, 0, 8, 4)).toBe(true);
  expect([duel.phase, duel.outcome]).toEqual(["over", 0]);
  const end = { rid: duel.rid, gid: 4, new_rid: duel.next };
  expect(told).toEqual([payer, other].map((uid) => [uid, "game.end", end]));
  told.length = 0;
});

test("the player who pays stays when the other one is late or leaves, and the next partner may come", async () => {
  const [duel, payer, late] = await lobby(false);
  // Only the player who pays can send the other one away; the same call by the partner has no
  // effect.
  removeIdlePartner(late);
  expect(await news()).toEqual([]);
  removeIdlePartner(payer);
  enterLobby(duel, payer);
  expect(await news()).toEqual([payer, late].map((uid) => [uid, "game.timeout", []]));
  const next = somebody();
  joinLobby(duel, next);
  expect(await news()).toContainEqual([next, "game.match", [payer, next]]);
  markDuelPlayerReady(next);
  leaveLobby(next);
  expect(duel.players).toEqual([payer, 0]);
  // Readiness is pushed to the payer first and to `next` second. A last push to the payer
  // therefore comes from `leaveLobby`.
  expect((await news()).at(-1)).toEqual([payer, "game.sync", [next]]);
});

test("if an invited player does not come, the one who pays gets another partner, and all others a notice", async () => {
  // Lets only the player on `side` enter, waits until the lobby gives up on the other one, and
  // returns the names of the pushes which the present player got.
  const come = async (isInvite: boolean, side: 0 | 1) => {
    const players: [number, number] = [somebody(), somebody()];
    const duel = openLobby({ gid: "4", players, isInvite });
    enterLobby(duel, players[side]);
    await news();
    // Well beyond the 5 seconds that a lobby has by default.
    shiftClock(20_000);
    // There are two possible ends: the lobby closes, or the second place becomes free for another
    // partner.
    await vi.waitFor(() => expect(duel.phase === "over" || !duel.players[1]).toBe(true));
    return (await news()).filter(([uid]) => uid === players[side]).map(([, name]) => name);
  };
  expect(await come(false, 0)).toEqual([]);
  // The partner alone in a lobby without invitation, then each side of an invitation: in all three
  // cases the lobby closes.
  for (const [isInvite, side] of [[false, 1], [true, 0], [true, 1]] as const) // biome-ignore format: one line
    expect(await come(isInvite, side)).toEqual(["game.logout"]);
});

test("a player who enters a closed lobby leaves it again", async () => {
  const [duel, payer, other] = await lobby(true);
  leaveLobby(other);
  expect(await news()).toEqual([[payer, "game.logout", []]]);
  enterLobby(duel, payer);
  const [uid, name, uids] = (await news())[0] ?? [];
  expect([uid, name]).toEqual([payer, "game.sync"]);
  // The payer's phone gets a list of two in which he is missing, and that is how it learns that it
  // has to leave.
  expect(uids).toHaveLength(2);
  expect(uids).not.toContain(payer);
  expect(() => markDuelPlayerReady(payer)).toThrow("对方已离开");
});

test("a lobby survives a lost connection, and begins once its player is back", async () => {
  const [duel, payer, other] = await lobby(false);
  // An emitter is enough here, since the test only needs to report that the connection was closed.
  const line = () => new EventEmitter() as WebSocket;
  const [first, second, third] = [line(), line(), line()];
  switchLobbySocket(first, duel, other);
  markDuelPlayerReady(other);
  await news();
  // 1006 is the WebSocket code for a connection that broke without a closing handshake.
  first.emit("close", 1006);
  markDuelPlayerReady(payer);
  // The lost player's readiness does not count while he is away, so the list names only the payer
  // and the game waits.
  expect(await news()).toEqual([payer, other].map((uid) => [uid, "game.sync", [payer]]));
  switchLobbySocket(second, duel, other);
  // The new socket alone restores the readiness; the player does not have to confirm again.
  expect(duel.phase).toBe("board");
  expect((await news()).at(-1)).toEqual([other, "game.sync", [other, payer]]);

  const [next, waiting, gone] = await lobby(false);
  switchLobbySocket(third, next, gone);
  third.emit("close", 1006);
  await news();
  // If the player stays away for 6 seconds, his place becomes free and the payer keeps the lobby.
  shiftClock(6000);
  await vi.waitFor(() => expect(next.players).toEqual([waiting, 0]));
});

test("a game begins once the other player's phone has responded to a ping, and not before", async () => {
  const line = () => Object.assign(new EventEmitter(), { ping: vi.fn(), terminate: vi.fn() });
  // Brings a duel to the point where both are ready, one ping is sent and only the phone's answer
  // is missing.
  const begin = async () => {
    const [duel, payer, other] = await lobby(false);
    const phone = line();
    switchLobbySocket(phone as never, duel, other);
    markDuelPlayerReady(other);
    markDuelPlayerReady(payer);
    await news();
    expect([duel.phase, phone.ping.mock.calls.length]).toEqual(["lobby", 1]);
    return { duel, payer, phone };
  };
  const { duel, phone } = await begin();
  phone.emit("pong");
  expect(duel.phase).toBe("board");

  const silent = await begin();
  shiftClock(6000);
  await vi.waitFor(() => expect(silent.phone.terminate).toHaveBeenCalledOnce());
  // The pong ended the wait for the first phone, so the same shift of the clock does not affect
  // it.
  expect(phone.terminate).not.toHaveBeenCalled();
  // `terminate` is a mock and closes nothing, so the test reports the closed connection itself.
  silent.phone.emit("close", 1006);
  shiftClock(6000);
  await vi.waitFor(() => expect(silent.duel.players).toEqual([silent.payer, 0]));
  await news();
});

test("a player who closes his lobby as the game begins loses", async () => {
  const [duel, payer, other] = await lobby(true);
  markDuelPlayerReady(payer);
  markDuelPlayerReady(other);
  // The game has already begun, so it is `quitDuel` that ends it. Outcome 0 is the side of the
  // payer, who wins.
  leaveLobby(other);
  quitDuel(other);
  expect([duel.outcome, duel.why]).toEqual([0, "left"]);
  await news();
});

test("a player wins if the other one never opens the game", async () => {
  const [duel, payer, other] = await lobby(true);
  markDuelPlayerReady(other);
  markDuelPlayerReady(payer);
  // Set by hand, as if only the payer had opened the board.
  duel.seen = [payer];
  shiftClock(61_000);
  await vi.waitFor(() => expect([duel.outcome, duel.why]).toEqual([0, "left"]));
  await news();
});

test("lobby, voice channel and board each have a different key for each player", async () => {
  const [duel, payer] = await lobby(true);
  const keys = (["lobby", "voice", "board"] as const).flatMap((door) =>
    [payer, opponentOf(duel, payer)].map((uid) => duelKey(duel, door, uid)),
  );
  // Three doors for two players give six keys, and a set would shrink if two were equal.
  expect(new Set(keys).size).toBe(6);
});

test("a new login on another phone changes the keys of that player only", async () => {
  const [duel, payer, other] = await lobby(true);
  const keys = () => [payer, other].map((uid) => duelKey(duel, "voice", uid));
  const who = accounts.get(payer) as Account;
  accounts.login(who, "old phone");
  const [old, theirs] = keys();
  // Another login on the same phone does not end the first one, so the keys stay. A different
  // phone ends it, which adds the uid to `ended` and so changes the hash.
  accounts.login(who, "old phone");
  expect(keys()).toEqual([old, theirs]);
  accounts.login(who, "new phone");
  const [fresh, same] = keys();
  expect([fresh === old, same]).toEqual([false, theirs]);
});

test.each<[string, Rules<unknown>]>([
  ["five in a row", fiveInARow],
  ["darts", darts],
])("simulated players finish a game of %s without a forbidden move", (_, rules) => {
  let seed = 7;
  // A multiplicative generator with a fixed seed, so `think` gets the same sequence in each run.
  // The products stay far below 2^53 and are therefore exact.
  const next = () => (seed = (seed * 16807) % 2147483647) / 2147483647;
  const winners = Array.from({ length: 20 }, () => {
    const moves: unknown[] = [];
    while (rules.outcome(moves) === undefined) {
      // Each move that `think` proposes must pass the same `judge` as a move from a client.
      const judged = rules.judge(moves, rules.think(moves, next));
      expect(judged).toBeDefined();
      moves.push(judged);
    }
    return rules.outcome(moves);
  });
  expect(new Set(winners)).toContain(0);
  expect(new Set(winners)).toContain(1);
});

test("a client that always sends the best moments does not hit the centre each time", () => {
  // The same throw 40 times. A refused one would count as 0 and fail the first check; the second
  // one demands that the scores vary.
  const scores = Array.from({ length: 40 }, () => darts.judge([], { x: 525, y: 525 })?.score ?? 0);
  expect(Math.min(...scores)).toBeGreaterThan(5);
  expect(new Set(scores).size).toBeGreaterThan(1);
});

test("a row of five does not continue across the edge of the board", () => {
  const others = [50, 52, 54, 56];
  // Puts a stone of the other side after each of the first four, so 8 to 12 becomes 8, 50, 9, 52,
  // 10, 54, 11, 56, 12. The row's own side makes the last move, which `winningRow` requires.
  const play = (points: number[]) => points.flatMap((point, index) => [point, ...others.slice(index, index + 1)]);
  // With 11 columns, 8 to 10 end the first line and 11 and 12 begin the second, so they are no
  // row.
  expect(winningRow(play([8, 9, 10, 11, 12]))).toBeUndefined();
  expect(winningRow(play([6, 7, 8, 9, 10]))).toEqual([6, 7, 8, 9, 10]);
  // A diagonal: each step of 10 is one line down and one column to the left. The last stone, 34,
  // lies inside the row, so both directions from it must be joined.
  expect(winningRow(play([4, 14, 24, 44, 34]))).toEqual([44, 34, 24, 14, 4]);
});
