/*
 * Checks who learns what about a room, mostly by reading the frames that its visitors were sent.
 * `party` sets up a new room with four visitors and records each one's frames, and the tests then
 * change the room and compare what the four received. Games are registered before the party whose
 * room type uses them. Other tests call the lookups and seat functions directly and expect a
 * refusal.
 */
import { decode } from "@msgpack/msgpack";
import { expect, test } from "vitest";
import type { RoomUpdate } from "../../../wire/room";
import { accountRelations } from "../../world/accountRelations";
import { type Account, accounts } from "../../world/accounts";
import { registerRoomGame } from "./activeGames";
import { changeRoom } from "./changeRoom";
import { drawInRoom, mayRead, submitRoomLine } from "./chat";
import type { RoomSetup } from "./Room";
import { rooms } from "./rooms";
import { joinMic, leavelMic } from "./seats";
import { checkMayEnterRoom, enterRoom } from "./visits";

/** A room with two seated users and two others, and what their phones were sent. */
function party(facts: RoomSetup) {
  const people = ["阿柚", "阿哲", "北岛", "桃桃"].map((name) => accounts.create({ name }));
  const room = rooms.create(people[0] as (typeof people)[0], facts);
  const phones = people.map((who, index) => {
    const phone = { uid: who.uid, frames: [] as Uint8Array[] };
    // Entering comes first, because `joinMic` refuses users who are not in the room.
    enterRoom(room, who, (frame) => phone.frames.push(frame));
    // The owner gets position 1 and the second user position 2. Position 0 stays empty, so
    // `room.list[1]` is the owner's seat in the tests below.
    if (index < 2) joinMic(room, who, index + 1);
    return phone;
  });
  const last = (index: number) => {
    // Without a frame, the empty array makes `decode` throw, so a test cannot pass on a message
    // that never came.
    const frame = phones[index]?.frames.at(-1) ?? new Uint8Array();
    return { frame, data: (decode(frame) as { content: { data: RoomUpdate } }).content.data };
  };
  return { room, phones, last };
}

test("a game's secrets are sent only to the players concerned, and all others share one frame", () => {
  registerRoomGame("under", ({ list }) => ({
    config: (uid) => ({ word: list.some((seat) => seat.uid === uid) ? `word of ${uid}` : undefined }),
    // Empty seats have uid 0, which must not count as a match.
    seat: (seat, uid) => ({ role: seat.uid && seat.uid === uid ? `role of ${uid}` : undefined }),
  }));
  const { room, phones, last } = party({ type: "under" });
  const seated = phones.slice(0, 2).map(({ uid }) => uid);
  // The function returned here is asked for each user's own notice. The two without a seat get
  // none.
  changeRoom(room, () => (uid) => (seated.includes(uid) ? { op: "game.under.send", told: `told to ${uid}` } : undefined));
  // Searches the raw bytes of all frames, not only the last, so a secret that slipped out earlier
  // or in an unexpected field is found too. MessagePack keeps strings as UTF-8, which makes them
  // readable without decoding the rest.
  const secrets = phones.map(({ frames }) => {
    const text = frames.map((frame) => new TextDecoder().decode(frame)).join("");
    return new Set(text.match(/(word of|role of|told to) \d+/g));
  });
  const of = (uid = 0) => new Set([`word of ${uid}`, `role of ${uid}`, `told to ${uid}`]);
  expect(secrets).toEqual([of(seated[0]), of(seated[1]), new Set(), new Set()]);
  // `toBe` compares identity: both phones must hold the same array, encoded once, and not just
  // equal bytes.
  expect(last(2).frame).toBe(last(3).frame);
});

test("a guest's choice stays hidden until the host reveals it", () => {
  const { room, last } = party({ types: "cp-love", cp_state: "switch" });
  const chosen = (index: number) => last(index).data.list[1]?.cp_target;
  const choose = (facts: object) => changeRoom(room, () => void Object.assign(room.list[1] ?? {}, facts));
  choose({ cp_target: 2 });
  // The owner on seat 1 sees his choice, 2. The others see 1, the seat's own number, which only
  // says that he has chosen. Even the chosen user on seat 2 is not told.
  expect([0, 1, 2].map(chosen)).toEqual([2, 1, 1]);
  choose({ cp_display: 1 });
  expect([0, 1, 2].map(chosen)).toEqual([2, 2, 2]);
});

test("a drawing is sent only if the game lets its sender draw, and has a maximum size", () => {
  registerRoomGame("guess", ({ list }) => ({
    config: () => ({}),
    seat: () => ({}),
    // Looks at the seat anew for each drawing, since nobody sits there yet when the game is set
    // up.
    takesDrawing: ({ uid }) => list[1]?.uid === uid,
  }));
  const drawn = (facts: RoomSetup, index: number, image = "strokes") => {
    const { room, phones } = party(facts);
    drawInRoom(room, accounts.get(phones[index]?.uid ?? 0) as Account, image);
    return phones.some(({ frames }) => frames.some((frame) => new TextDecoder().decode(frame).includes("strokes")));
  };
  // No game takes no drawing. In the game, user 0 sits on seat 1 and may draw, while user 1 on
  // seat 2 may not.
  expect([drawn({}, 0), drawn({ type: "guess" }, 0), drawn({ type: "guess" }, 1)]).toEqual([false, true, false]);
  expect(() => drawn({ type: "guess" }, 0, "strokes".repeat(100_000))).toThrow("太复杂");
});

test("lists show neither the room of a hidden user nor an unlisted room", () => {
  const { room, phones } = party({});
  const [first = 0, second = 0] = phones.map(({ uid }) => uid);
  room.hidden.add(first);
  expect([first, second].map((uid) => rooms.whereaboutsOf(uid)?.rid)).toEqual([undefined, room.config.rid]);
  // Here the owner is not hidden, so it is the room's type alone that keeps it off the list.
  expect(rooms.whereaboutsOf(party({ types: "private" }).phones[0]?.uid ?? 0)).toBeUndefined();
});

test("a user who may not seat others cannot find out by trying who is in the room", () => {
  const { room, phones } = party({});
  const [, seated, inside] = phones.map(({ uid }) => accounts.get(uid) as Account);
  const stranger = accounts.create();
  // Tries somebody seated, somebody without a seat and somebody absent. All must give the same
  // refusal, which works only while the rank is checked before the user is looked up.
  for (const who of [seated, inside, accounts.create()]) {
    expect(() => joinMic(room, stranger, -1, who)).toThrow("没有权限");
    expect(() => leavelMic(room, stranger, who?.uid)).toThrow("没有权限");
  }
});

test("an unlisted room is found by its visitors, not by users who only know its number", () => {
  const { room, phones } = party({ types: "private" });
  const find = (uid?: number) => rooms.findFor(uid, room.config.rid);
  expect(find(phones[3]?.uid)).toBe(room);
  // The answer is that the room does not exist, so a guessed number is not confirmed.
  for (const uid of [accounts.create().uid, undefined]) expect(() => find(uid)).toThrow("房间不存在");
});

test("a locked room is found only by users whom it has let in", () => {
  const { room } = party({});
  room.password = "1234";
  const guest = accounts.create();
  const find = (uid?: number) => rooms.findFor(uid, room.config.rid);
  for (const uid of [guest.uid, undefined]) expect(() => find(uid)).toThrow("房间已上锁");
  // The right password is remembered for this guest: the next lookup succeeds without it, although
  // he has not entered yet.
  checkMayEnterRoom(room, guest, "1234");
  expect(find(guest.uid)).toBe(room);
});

test("blocked users do not read each other's messages, except in their turns of a game", () => {
  let turn = 0;
  registerRoomGame("wolf", () => ({ config: () => ({}), seat: () => ({}), isTurnOf: (uid) => uid === turn }));
  const { room, phones } = party({ type: "wolf" });
  const [ann = 0, ben = 0] = phones.map(({ uid }) => uid);
  // One block works in both directions: neither of the two reads the other below.
  accountRelations.block(ann, ben);
  for (const uid of [ann, ben]) submitRoomLine(room, accounts.get(uid) as Account, `line of ${uid}`);
  const read = phones.map(({ frames }) =>
    frames
      .map((frame) => new TextDecoder().decode(frame))
      .join("")
      .match(/line of \d+/g),
  );
  const both = [`line of ${ann}`, `line of ${ben}`];
  expect(read).toEqual([[both[0]], [both[1]], both, both]);
  // Ben's line is the newer one, but the history skips it for Ann and ends with her own.
  expect(room.lines.filter((line) => mayRead(ann, line)).at(-1)?.content).toBe(both[0]);
  turn = ben;
  submitRoomLine(room, accounts.get(ben) as Account, "my clue");
  expect(new TextDecoder().decode(phones[0]?.frames.at(-1))).toContain("my clue");
  // Ends the turn before the history is read. The clue must stay readable because of when it was
  // sent, not because of whose turn it is now.
  turn = 0;
  // the history shows the message to blocked users, too
  expect(room.lines.filter((line) => mayRead(ann, line)).at(-1)?.content).toBe("my clue");
});
