/*
 * Checks who is asked to play again after a game, by watching the "game.wait" pushes. `online`
 * makes one account the sole connected one, `play` takes it through a whole game, and `live` then
 * lets the periodic habits run while `shiftClock` moves the time.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { appWires } from "../../server/wires";
import { accounts } from "../../world/accounts";
import { shiftClock } from "../../world/clock";
import { live } from "../../world/habits";
import "../../world/people";
import { beginBoard, finish } from "./board";
import { answerInvitation, invite } from "./invitations";
import { logIn, meet, start } from "./lobby";
import "./offersLife";

/**
 * The stub sends nothing and reports success, so that the calls can be counted.
 */
const push = vi.spyOn(appWires, "push").mockReturnValue(true);
const waits = () => push.mock.calls.filter(([, name]) => name === "game.wait").map(([uid]) => uid);
beforeEach(() => void push.mockClear());

function online() {
  const ann = accounts.create();
  // Creates a new iterator at each read, because an iterator is used up after one pass.
  vi.spyOn(appWires, "uids", "get").mockImplementation(() => new Set([ann.uid]).keys());
  return ann;
}

function play(uid: number, why?: "left") {
  // The user takes place 0, so outcome 1 below goes to the opponent.
  const duel = meet({ gid: "4", players: [uid, accounts.create().uid], isInvite: true });
  for (const player of duel.players) logIn(duel, player);
  for (const player of duel.players) start(player);
  if (duel.phase === "lobby") beginBoard(duel);
  finish(duel, 1, why);
  return duel;
}

test("no game takes the screen of who has asked for none, however long he is there", async () => {
  online();
  for (let hour = 0; hour < 3; hour++) {
    shiftClock(3_600_000);
    await live(10_000);
  }
  expect(waits()).toEqual([]);
});

test("who has just played to the end is asked once whether he wants another one of that game", async () => {
  const ann = online();
  play(ann.uid);
  await live(2000);
  expect(push).toHaveBeenCalledWith(ann.uid, "game.wait", expect.objectContaining({ gid: 4 }));
  push.mockClear();
  // About 42 seconds after the game he is still within the 60 of `mood`, so the silence does not
  // come from the game being too old.
  shiftClock(30_000);
  await live(10_000);
  expect(waits()).toEqual([]);
});

test.each([
  ["left it", "left", undefined],
  ["wants no matches", undefined, 2],
] as const)("who has just played and %s is not", async (_, why, matches) => {
  const ann = online();
  Object.assign(ann, matches && { matches });
  play(ann.uid, why);
  await live(4000);
  expect(waits()).toEqual([]);
});

test("two who may play again are left to each other until the invitation is answered", async () => {
  const ann = online();
  const { players, next } = play(ann.uid);
  const { token } = invite(players[1], ann.uid, "4", next);
  await live(10_000);
  expect(waits()).toEqual([]);
  // While an answer is awaited, `wantsMore` returns before it notes the game as asked, so the
  // question can still come now.
  answerInvitation(ann, token, false);
  await live(2000);
  expect(waits()).toContain(ann.uid);
});
