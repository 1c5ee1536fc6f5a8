import { decode } from "@msgpack/msgpack";
import { expect, test, vi } from "vitest";
import type { RoomUpdate } from "../../../wire/room";
import { type Account, accounts } from "../../world/accounts";
import { shiftClock } from "../../world/clock";
import { transaction } from "../../world/kept";
import { registerRoomGame, resumeGame } from "./activeGames";
import { restoreRoom, storedRoomCopies } from "./kept";
import { PhasedGame, type PhasedGameState } from "./PhasedGame";
import { type Room, seatOf } from "./Room";
import { rooms } from "./rooms";
import { joinMic } from "./seats";
import { enterRoom, leaveRoom } from "./visits";
import "./firstSeat";

/** A simple game for tests: players count for ten seconds. */
class Counting extends PhasedGame<PhasedGameState & { phase: "wait" | "count" | "stumble" | "end"; said: number[] }> {
  readonly seats = 4;
  protected ends = {
    count: () => this.startPhase("end", 0),
    stumble: () => {
      throw new Error("stumbles");
    },
    end: () => this.clear(),
  };
  config = () => ({ phase: this.state.phase });
  seat = () => ({});
  phaseMessage = (uid: number) =>
    this.state.phase === "count" && !this.state.said.includes(uid) ? ({ op: "game.under.send", left: uid } as const) : undefined;
  begin = () => this.startPhase("count", 10, () => void (this.state.players = this.room.list.map(({ uid }) => uid)));
}
registerRoomGame("under", (room, life) => new Counting(room, life, () => ({ phase: "wait", until: 0, players: [], said: [] })));

const pass = async (ms: number) => {
  shiftClock(ms);
  await new Promise((done) => setTimeout(done, 5));
};
const playIn = (room: Room) => room.play as Counting;

function party(facts = {}) {
  const people = ["阿柚", "阿哲", "北岛"].map((name) => accounts.create({ name }));
  const [owner, , guest] = people as [Account, Account, Account];
  const room = rooms.create(owner, { type: "under", ...facts });
  for (const who of people.slice(0, 2)) {
    enterRoom(room, who);
    if (!room.list.some(({ uid }) => uid === who.uid)) joinMic(room, who, -1);
  }
  return { room, people, guest };
}

test("the next phase starts when the time is over, and an error in a phase ends only its game", async () => {
  const { room } = party();
  expect(room.list).toHaveLength(4);
  playIn(room).begin();
  await pass(9000);
  expect(playIn(room).state.phase).toBe("count");
  await pass(1100);
  expect(playIn(room).state.phase).toBe("end");
  Object.assign(room.list.find(({ uid }) => uid) ?? {}, { forbidden: 1 });
  playIn(room).startPhase("stumble", 1, () => playIn(room).state.said.push(1));
  const noted = vi.spyOn(console, "error").mockReturnValue();
  await pass(1100);
  expect([playIn(room).state, noted.mock.calls.length]).toMatchObject([{ phase: "wait", players: [], said: [] }, 1]);
  noted.mockRestore();
  expect(room.lines.at(-1)?.content).toContain("仍在禁麦中"); // players would not expect the mute to outlast the game
});

test("a phase that errors bring back, even just before its end, still ends in time", async () => {
  const { room } = party();
  playIn(room).begin();
  const fail = () => {
    playIn(room).startPhase("end", 0);
    throw new Error("no");
  };
  expect(() => transaction(fail)).toThrow("no");
  await pass(9500);
  expect(() => transaction(fail)).toThrow("no");
  expect(playIn(room).state.phase).toBe("count");
  await pass(600);
  expect(playIn(room).state.phase).toBe("end");
});

test("a shortened phase keeps the end that clients see, because they recognize it by that", () => {
  const { room } = party();
  playIn(room).begin();
  const { counter } = playIn(room);
  playIn(room).hurry();
  expect(playIn(room).counter).toBe(counter);
});

test("a player who comes back gets his own seat, and the phase's message unless he has already acted", () => {
  const { room, people, guest } = party();
  room.config.mode = "lock"; // new players have to queue for a seat
  const second = people[1] as Account;
  playIn(room).begin();
  const seat = room.list.findIndex(({ uid }) => uid === second.uid);
  const comesBack = () => {
    leaveRoom(second.uid);
    const frames: Uint8Array[] = [];
    enterRoom(room, second, (frame) => frames.push(frame));
    const told = frames.map((frame) => decode(frame) as { content: { data?: RoomUpdate } });
    return told.find(({ content }) => content.data?._options)?.content.data?._options;
  };
  expect(comesBack()).toMatchObject({ left: second.uid });
  expect(room.list[seat]?.uid).toBe(second.uid);
  playIn(room).state.said.push(second.uid);
  expect(comesBack()).toBeUndefined();
  room.config.mode = "auto";
  enterRoom(room, guest);
  expect(() => joinMic(room, guest, -1)).toThrow("游戏中不能上麦");
});

test("half a minute after the host has left, the longest seated player moves to the first seat and may start the game", async () => {
  const { room, people, guest } = party();
  const [owner, second] = people as [Account, Account];
  enterRoom(room, guest, () => {});
  enterRoom(room, second, () => {});
  joinMic(room, guest, 3);
  playIn(room).begin();
  leaveRoom(owner.uid);
  await pass(10_100);
  playIn(room).startPhase("wait", 0);
  Object.assign(seatOf(room, second.uid) ?? {}, { forbidden: 1 });
  await pass(29_000);
  expect(seatOf(room, second.uid)?.position).toBe(1);
  await pass(1100);
  expect(room.list.map(({ uid, forbidden }) => [uid, forbidden])).toEqual([
    [second.uid, 1],
    [0, 0],
    [0, 0],
    [guest.uid, 0],
  ]);
  expect(room.lines.at(-1)?.content).toContain("换到1号麦");
});

test("a user who could not sit down cannot enter a private room", () => {
  const { room, guest } = party({ property: "private" });
  playIn(room).begin();
  expect(() => enterRoom(room, guest)).toThrow("游戏中不能上麦");
  expect([room.visitors.has(guest.uid), rooms.of(guest.uid)]).toEqual([false, undefined]);
});

test("after a restart the same phase continues, long enough for all to come back", async () => {
  const { room } = party();
  playIn(room).begin();
  const { players } = playIn(room).state;
  const copy = storedRoomCopies().find(({ config }) => config.rid === room.config.rid);
  if (!copy) throw new Error("The room was not kept");
  restoreRoom(room, copy);
  resumeGame(room);
  expect(playIn(room).state).toMatchObject({ phase: "count", players });
  await pass(20_000);
  expect(playIn(room).state.phase).toBe("count");
  await pass(1100);
  expect(playIn(room).state.phase).toBe("end");
});
