import { expect, test } from "vitest";
import { accounts } from "../../world/accounts";
import { transaction } from "../../world/kept";
import { Refusal } from "../../world/Refusal";
import { changeRoom } from "./changeRoom";
import { keptRooms } from "./kept";
import { setGame } from "./plays";
import { type Room, seatOf } from "./Room";
import { rooms } from "./rooms";
import { joinMic } from "./seats";
import { stateFor } from "./state";
import { enterRoom, leaveRoom } from "./visits";
import "../games/under/Under";

const refuse = () => {
  throw new Refusal("no");
};

/** A running game with a guest, who also has a seat in another room. */
function setUp() {
  const [host, guest] = [accounts.create(), accounts.create()];
  const room = rooms.create(host, { type: "under" });
  enterRoom(room, host);
  joinMic(room, host, 0);
  const other = rooms.create(accounts.create());
  enterRoom(other, guest);
  joinMic(other, guest, 2);
  return { host, guest, room, other };
}

test.each<[string, (facts: ReturnType<typeof setUp>) => void]>([
  ["within a change", ({ room }) => changeRoom(room, () => ((room.config.name = "new"), room.list.pop(), refuse()))],
  [
    "within a change around another one",
    ({ room, host }) =>
      changeRoom(room, () => {
        changeRoom(room, () => void Object.assign(seatOf(room, host.uid) ?? {}, { name: "new" }));
        refuse();
      }),
  ],
  ["after a user changed rooms", ({ room, guest }) => transaction(() => (enterRoom(room, guest), joinMic(room, guest, 1), refuse()))],
  ["after a user left", ({ guest }) => transaction(() => (leaveRoom(guest.uid), refuse()))],
  ["after the game was replaced", ({ room }) => transaction(() => (setGame(room, ""), refuse()))],
  ["after a room was made new", ({ room }) => transaction(() => (rooms.renew(room, { name: "new" }), refuse()))],
])("a refusal %s restores the rooms, and their visitors see them as they are", async (_, act) => {
  const facts = setUp();
  const { room, other, host, guest } = facts;
  const look = ({ config, visitors, play }: Room) => ({
    state: { ...stateFor(rooms.find(config.rid), host.uid), config: { ...config, version: 0 } },
    visitors: [...visitors.keys()],
    play,
  });
  const all = () => ({ rooms: [room, other].map(look), of: rooms.of(guest.uid)?.config.rid });
  const before = structuredClone({ ...all(), rooms: all().rooms.map(({ play: _, ...rest }) => rest) });
  const { play } = room;
  expect(() => act(facts)).toThrow("no");
  await Promise.resolve();
  expect(all()).toMatchObject(before);
  expect(room.play).toBe(play);
  expect(keptRooms().find(({ config }) => config.rid === room.config.rid)?.list).toEqual(room.list);
});
