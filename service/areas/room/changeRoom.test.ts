import { decode } from "@msgpack/msgpack";
import { expect, test } from "vitest";
import { accounts } from "../../world/accounts";
import { afterCommit, transaction } from "../../world/kept";
import { Refusal } from "../../world/Refusal";
import { registerRoomGame, startRoomGame } from "./activeGames";
import { changeRoom } from "./changeRoom";
import { sayInRoom } from "./chat";
import { storedRoomCopies } from "./kept";
import type { Room } from "./Room";
import { rooms } from "./rooms";
import { joinMic } from "./seats";
import { stateFor } from "./state";
import { enterRoom, leaveRoom } from "./visits";

registerRoomGame("under", () => ({ seats: 8, config: () => ({}), seat: () => ({}) }));

/** A room with a game, and a guest who sits in another room. */
function setUp() {
  const [host, guest] = [accounts.create(), accounts.create()];
  const frames: Uint8Array[] = [];
  const room = rooms.create(host, { type: "under" });
  enterRoom(room, host, (frame) => afterCommit(() => frames.push(frame)));
  joinMic(room, host, 0);
  const other = rooms.create(accounts.create());
  enterRoom(other, guest);
  joinMic(other, guest, 2);
  return { host, guest, room, other, frames };
}
type Scene = ReturnType<typeof setUp>;

const rename = (room: Room) => () => void Object.assign(room.list[0] ?? {}, { name: "new" });
const failAfter = (act: () => unknown) => () => {
  act();
  throw new Refusal("no");
};

test.each<[string, (scene: Scene) => unknown]>([
  [
    "within a change",
    ({ room }) =>
      changeRoom(
        room,
        failAfter(() => room.list.pop()),
      ),
  ],
  [
    "around another change",
    ({ room }) =>
      changeRoom(
        room,
        failAfter(() => changeRoom(room, rename(room))),
      ),
  ],
  ["after a message", ({ room }) => transaction(failAfter(() => sayInRoom(room, "new")))],
  [
    "after a user changed rooms",
    ({ room, guest }) => transaction(failAfter(() => [enterRoom(room, guest), joinMic(room, guest, 1)])),
  ],
  ["after a user left", ({ guest }) => transaction(failAfter(() => leaveRoom(guest.uid)))],
  ["after the game was replaced", ({ room }) => transaction(failAfter(() => startRoomGame(room, "")))],
  ["after the room was made new", ({ room }) => transaction(failAfter(() => rooms.renew(room, { name: "new" })))],
])("a refusal %s restores rooms, visits and games, and shows nobody what was undone", async (_, act) => {
  const scene = setUp();
  const { room, other, host, guest, frames } = scene;
  const stateOf = (room: Room) => {
    const { config, ...state } = stateFor(room, host.uid);
    return { ...state, config: { ...config, version: 0 }, visitors: [...room.visitors.keys()], lines: room.lines };
  };
  const all = () => structuredClone([stateOf(room), stateOf(other), rooms.of(guest.uid)?.config.rid]);
  const [before, play] = [all(), room.play];
  await Promise.resolve();
  frames.length = 0;
  expect(() => act(scene)).toThrow("no");
  await new Promise(setImmediate);
  expect(all()).toEqual(before);
  expect(room.play).toBe(play);
  expect(storedRoomCopies().find(({ config }) => config.rid === room.config.rid)?.list).toEqual(room.list);
  for (const frame of frames) expect(decode(frame)).toMatchObject({ content: { data: { list: stateOf(room).list } } });
});
