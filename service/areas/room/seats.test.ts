/*
 * Tests who gets a seat, and what stays with a user or with the seat when he leaves it: his claim
 * to return, a choice made for him, a mute. Each test builds its own room and users, then calls
 * the seat functions directly or sends requests through `ask`, which only users from
 * `createTestUser` have. The two bare imports are needed just for what loading them sets up.
 */
import { expect, test, vi } from "vitest";
import { reconnectGraceMs } from "../../../wire/room";
import { createTestUser } from "../../server/testClient";
import { type Account, accounts } from "../../world/accounts";
import { shiftClock } from "../../world/clock";
import "./loveApi";
import { kickout, liftBan, opMic } from "./manage";
import { managerLogOf } from "./managerLog";
import "./manageApi";
import type { ActiveGame } from "./activeGames";
import type { Room } from "./Room";
import { rooms } from "./rooms";
import { joinMic, joinQueue, leavelMic } from "./seats";
import { enterRoom, noteLostConnection } from "./visits";
import { voiceListenersOf } from "./voiceListenersOf";

test("the queue is emptied when all may sit down by themselves", async () => {
  const [host, guest] = [createTestUser(), accounts.create()];
  const room = rooms.create(host.me, { mode: "lock" });
  enterRoom(room, guest);
  joinQueue(room, guest);
  await host.ask("room/setting", new URLSearchParams({ rid: `${room.config.rid}`, type: "mode", value: "1" }));
  expect(room.queue).toEqual([]);
});

// Each row gives what happens to seat 3 while the guest is away, and a part of the refusal he then
// meets, or undefined if he may sit down. In the last two rows the seat is free again, yet his
// claim to it is gone.
test.each<[string, (...facts: [room: Room, host: Account, uid: number]) => unknown, string | undefined]>([
  ["the seat stayed free", () => {}, undefined],
  ["a manager locked it", (room, host) => opMic(room, host, { op: "lockMic", position: 3 }), "封闭"],
  ["another user had it meanwhile", (room, host) => [joinMic(room, host, 3), leavelMic(room, host)], "排队"],
  ["he was banned meanwhile", (room, host, uid) => [kickout(room, host, uid, 600), liftBan(room, host, uid)], "排队"],
])("a user who lost his seat with his connection takes it back, or has to queue: %s", async (_, happens, refusal) => {
  const [host, guest] = [accounts.create(), accounts.create()];
  // In this mode a guest cannot simply take a free seat, so sitting down without a refusal proves
  // that his claim was kept.
  const room = rooms.create(host, { mode: "lock" });
  const tell = () => {};
  enterRoom(room, host);
  enterRoom(room, guest, tell);
  joinMic(room, host, 3, guest);
  noteLostConnection(guest.uid, tell);
  // Goes one second past the grace period, so that the guest really leaves the room. Within it he
  // would still be a visitor, and the test would not cover his return.
  shiftClock(reconnectGraceMs + 1000);
  await vi.waitFor(() => expect(room.visitors.has(guest.uid)).toBe(false));
  happens(room, host, guest.uid);
  enterRoom(room, guest);
  const sitDown = () => joinMic(room, guest, 3);
  if (refusal) expect(sitDown).toThrow(refusal);
  else expect(sitDown).not.toThrow();
});

test("a guest's choice does not pass to the next user of the chosen seat", async () => {
  const [host, ann, ben, late] = [createTestUser(), createTestUser(), createTestUser(), createTestUser()];
  const room = rooms.create(host.me, { types: "cp-love", cp_state: "switch" });
  for (const { me } of [host, ann, ben, late]) enterRoom(room, me);
  for (const [position, { me }] of [host, ann, ben].entries()) joinMic(room, me, position);
  const choose = ({ ask }: typeof ann, position: number) =>
    ask("roomcp/setTarget", new URLSearchParams({ rid: `${room.config.rid}`, position: `${position}`, op: "add" }));
  await choose(ann, 2);
  leavelMic(room, ben.me);
  joinMic(room, late.me, 2);
  await choose(late, 1);
  // Ann on seat 1 had chosen seat 2, but her target is 0 again since Ben left it. Late's own
  // choice of seat 1, made from seat 2, stands.
  expect(room.list.map(({ cp_target }) => cp_target)).toEqual([0, 0, 1, 0, 0, 0, 0, 0, 0]);
});

test("a muted user stays muted on other seats, and the next user of his seat is heard", () => {
  const [host, loud, next] = [accounts.create(), accounts.create(), accounts.create()];
  const room = rooms.create(host);
  for (const who of [host, loud, next]) enterRoom(room, who);
  const hear = ({ uid }: typeof host) => voiceListenersOf(`${room.config.rid}`, uid, 1);
  joinMic(room, loud, 2);
  opMic(room, host, { op: "forbiddenMic", position: 2 });
  leavelMic(room, loud);
  joinMic(room, next, 2);
  joinMic(room, loud, 3);
  // The mute was given on seat 2 but follows the user to seat 3, while the newcomer on seat 2 is
  // heard.
  expect([hear(loud), hear(next)]).toEqual([false, true]);
  opMic(room, host, { op: "unforbiddenMic", position: 3 });
  leavelMic(room, loud);
  joinMic(room, loud, 4);
  expect(hear(loud)).toBe(true);
  // The newest entry comes first. Each names the seat held at that moment: 3 when the mute was
  // lifted, 2 when it was given.
  expect(managerLogOf(room.config.rid).map(({ pieces }) => pieces.join(""))).toEqual([
    `${host.uid}解除了3号麦${loud.uid}的禁麦`,
    `${host.uid}把2号麦的${loud.uid}禁麦了`,
  ]);

  // a game's host may mute players without being a manager of the room
  room.play = { mayForbid: () => true } as unknown as ActiveGame;
  // Unlike the manager's mute above, this one ends when the player leaves his seat, even if he
  // returns to the same one.
  opMic(room, next, { op: "forbiddenMic", position: 4 });
  expect(hear(loud)).toBe(false);
  leavelMic(room, loud);
  joinMic(room, loud, 4);
  expect(hear(loud)).toBe(true);
});

test("an owner whom a manager has muted is heard once he sits down again", () => {
  const [host, foe] = [accounts.create(), accounts.create()];
  const room = rooms.create(host);
  for (const who of [host, foe]) enterRoom(room, who);
  // Gives the other user the rank with which he mutes the owner here.
  room.managers.set(foe.uid, "superadmin");
  joinMic(room, host, 1);
  opMic(room, foe, { op: "forbiddenMic", position: 1 });
  leavelMic(room, host);
  joinMic(room, host, 1);
  expect(voiceListenersOf(`${room.config.rid}`, host.uid, 1)).toBe(true);
});

test("a user who asks for any seat in a dating room gets one for his or her sex, while there is one", () => {
  const room = rooms.create(accounts.create(), { types: "cp-love" });
  const sit = (sex: 0 | 1 | 2) => {
    const who = accounts.create({ sex });
    enterRoom(room, who);
    // Position -1 asks for any seat.
    joinMic(room, who, -1);
    return room.list.findIndex(({ uid }) => uid === who.uid);
  };
  // Users of sex 1 get seats 3, 4, 7 and 8 first. The fifth finds these taken and gets 5, the
  // lowest free seat apart from 0, which nobody is given. The user of sex 0 likewise gets 2, as 1
  // is taken.
  expect([1, 2, 1, 0, 1, 1, 1].map((sex) => sit(sex as 0 | 1 | 2))).toEqual([3, 1, 4, 2, 7, 8, 5]);
});
