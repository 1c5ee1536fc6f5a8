import { expect, test } from "vitest";
import { type Account, accounts } from "../../world/accounts";
import { runBotsFor } from "../../world/botSchedule";
import { shiftClock } from "../../world/clock";
import { simulatedPeople } from "../../world/simulatedPeople";
import { sendMessage } from "../chat/messages";
import { registerRoomGame, startRoomGame } from "./activeGames";
import { submitRoomLine } from "./chat";
import { type Room, type RoomSetup, seatOf } from "./Room";
import { rooms } from "./rooms";
import { enterRoom, leaveRoom } from "./visits";
import "./guestsLife";
import "../friends/friendsLife";

async function pass(seconds: number) {
  for (let second = 0; second < seconds; second++) {
    await runBotsFor(1000);
    shiftClock(1000);
    if (second % 4 === 0) await runBotsFor(4000);
  }
}

function open(facts: RoomSetup = {}): [Room, Account] {
  const ann = accounts.create({ name: "房主" });
  const room = rooms.create(ann, { types: "auto", type: "chat", ...facts });
  enterRoom(room, ann);
  return [room, ann];
}

const guestsIn = ({ visitors }: Room) => [...visitors.values()].filter(({ who }) => who.simulated).map(({ who }) => who);

test("invited simulated friends come, even from their own rooms, and wait for a host who has lost his connection", async () => {
  const [room, ann] = open({ property: "private" });
  const [host, friend] = [simulatedPeople[0], simulatedPeople.at(-1)] as [Account, Account];
  await runBotsFor(1000);
  expect(rooms.of(host.uid)?.owner).toBe(host);
  for (const { uid } of [host, friend])
    sendMessage(ann.uid, uid, { content: "来玩", extra: JSON.stringify({ type: "invite_room", rid: room.config.rid }) });
  await pass(30);
  expect([host, friend].map(({ uid }) => seatOf(room, uid)?.uid)).toEqual([host.uid, friend.uid]);
  leaveRoom(ann.uid);
  await pass(60);
  expect([...room.visitors.keys()]).toEqual(expect.arrayContaining([host.uid, friend.uid]));
  const hears = (words: RegExp) => expect(room.lines.map(({ content }) => content).join()).toMatch(words);
  hears(/房主/);
  enterRoom(room, ann);
  await pass(30);
  hears(/回来|来啦|说你呢|来了/);
  leaveRoom(ann.uid);
  await pass(900);
  expect(room.visitors.size).toBe(0);
  expect(rooms.of(host.uid)?.owner).toBe(host);
});

test("simulated strangers find an open room, say hello, and stay only if something happens", async () => {
  const [room, ann] = open();
  await pass(100);
  const [first] = guestsIn(room);
  expect(room.lines.some(({ user }) => Number(user?.id) === first?.uid)).toBe(true);
  const came = guestsIn(room);
  await pass(260);
  expect(came.every(({ uid }) => room.visitors.has(uid))).toBe(false);
  const audience = guestsIn(room);
  expect(audience.length).toBeGreaterThan(0);
  submitRoomLine(room, ann, "大家好，你们都在听什么歌");
  await pass(20);
  const answers = room.lines.filter(({ user }) => audience.some(({ uid }) => uid === Number(user?.id)));
  expect(answers.length).toBeGreaterThan(0);
  leaveRoom(ann.uid);
});

test("simulated strangers do not visit locked or unlisted rooms", async () => {
  const closed = [open({ password: "1234" }), open({ types: "private" })];
  await pass(60);
  expect(closed.flatMap(([room]) => guestsIn(room))).toEqual([]);
});

test("a simulated player still answers after the room has no game any more", async () => {
  registerRoomGame("under", () => ({ config: () => ({}), seat: () => ({}) }));
  const [room, host] = open({ type: "under" });
  const player = simulatedPeople.find(({ uid }) => !rooms.of(uid)) as Account;
  enterRoom(room, player);
  await pass(8);
  startRoomGame(room, "");
  submitRoomLine(room, host, `${player.name}，你还在吗`);
  await pass(15);
  expect(room.lines.some(({ user }) => Number(user?.id) === player.uid)).toBe(true);
});
