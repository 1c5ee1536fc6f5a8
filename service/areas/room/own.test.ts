import { decode } from "@msgpack/msgpack";
import { expect, test, vi } from "vitest";
import { accountRelations } from "../../world/accountRelations";
import { type Account, accounts } from "../../world/accounts";
import "../premade/recruiting";
import { registerRoomGame } from "./activeGames";
import { roomsOfType } from "./lists";
import { opMic, setClosed, shutRoom } from "./manage";
import { createOwnRoom, legacyOwnRoomStateOf, ownRooms, setUpOwnRoom } from "./own";
import { displayedOnlineCount } from "./Room";
import { joinMic } from "./seats";
import { factsOf } from "./state";
import { enterRoom, leaveRoom } from "./visits";

function person(facts: Partial<Account> = {}, friends = 3) {
  const me = accounts.create({ idcard: 3, ...facts });
  for (let count = 0; count < friends; count++) {
    const { uid } = accounts.create();
    accountRelations.follow(me.uid, uid);
    accountRelations.follow(uid, me.uid);
  }
  return me;
}
const wish = { display: "private" as const, type: "chat", subject: "晚安前聊五分钟" };

test("a verified user with three friends may open one room", () => {
  expect(() => createOwnRoom(person({ idcard: 1 }), wish)).toThrow("身份认证");
  expect(() => createOwnRoom(person({}, 2), wish)).toThrow("3个以上好友");
  expect(() => createOwnRoom(person(), { ...wish, subject: "  " })).toThrow("标题");
  expect(() => createOwnRoom(person(), { ...wish, type: "wolf" })).toThrow("类型");
  expect(() => createOwnRoom(person(), {})).toThrow("官方考核");
  const me = person();
  const room = createOwnRoom(me, wish);
  expect(createOwnRoom(me, wish)).toBe(room); // the client repeats its request after a lost response
  expect(() => createOwnRoom(me, { ...wish, subject: "又一个" })).toThrow("已经有一个房间");
  enterRoom(room, me);
  expect(roomsOfType("auto")).toContain(room);
  expect(ownRooms(me)).toMatchObject([{ display: "private", rid: room.config.rid, deleted: 0 }]);
});

test("only managers change a room's settings, missing ones stay, and a closed room opens as a new one", () => {
  const [me, other] = [person(), person()];
  const room = createOwnRoom(me, wish);
  setUpOwnRoom(room, me, { description: "慢慢说", password: "1234" });
  expect(() => setUpOwnRoom(room, other, { name: "我的了" })).toThrow("权限");
  expect(() => setUpOwnRoom(room, me, { password: "12" })).toThrow("4位");
  expect(() => setUpOwnRoom(room, me, { description: "慢".repeat(1001) })).toThrow("1000个字"); // refused, or else the end of the text would be cut off
  setUpOwnRoom(room, me, { name: "改个名" });
  expect(room).toMatchObject({ description: "慢慢说", password: "1234", config: { name: "改个名" } });
  opMic(room, me, { op: "forbiddenMic", position: 2 });
  opMic(room, me, { op: "lockMic", position: 3 });
  expect(room.lines.at(-1)?.content).toContain("大家仍然可以上麦");
  setClosed(room, me, true);
  expect(ownRooms(me)[0]?.deleted).toBe(1);
  expect(() => setUpOwnRoom(room, other, { name: "我的了" })).toThrow("权限");
  setUpOwnRoom(room, me, { name: "又开了", type: "friends" });
  const anew = { closed: false, description: "", password: "", lines: [], config: { name: "又开了", type: "friends" } };
  expect(room).toMatchObject(anew);
  expect(room.list[2]?.forbidden).toBe(0);
  shutRoom(room, "house");
  expect(ownRooms(me)[0]?.deleted).toBe(2);
  for (const open of [() => setUpOwnRoom(room, me, { name: "再开" }), () => setClosed(room, me, false)])
    expect(open).toThrow("客服");
});

test("clients load a room's facts again when its type changes, because its owner may call players now", () => {
  const me = person();
  const room = createOwnRoom(me, wish);
  const tell = vi.fn();
  enterRoom(room, me, tell);
  const calls = ["king", "chat"].map((type) => {
    setUpOwnRoom(room, me, { type });
    return [factsOf(room).match_config.match, decode(tell.mock.lastCall?.[0])];
  });
  const told = { content: { data: { _options: { op: "sync", uid: [me.uid] } } } };
  expect(calls).toMatchObject([
    [1, told],
    [0, told],
  ]);
});

test("users who watch a game get seats in the change that removes it, first the connected ones, also from simulated people", () => {
  registerRoomGame("guess", () => ({ seats: 8, hasAudience: true, config: () => ({}), seat: () => ({}) }));
  const owner = person();
  const room = createOwnRoom(owner, { ...wish, type: "guess" });
  const [bot, lost, hidden, muted, ann] = [accounts.create({ simulated: true }), person(), person(), person(), person()];
  const players = [owner, ...Array.from({ length: 6 }, () => accounts.create())];
  for (const who of [...players, bot]) {
    enterRoom(room, who);
    joinMic(room, who, -1);
  }
  const frames: unknown[] = [];
  for (const who of [lost, hidden, muted, ann])
    enterRoom(room, who, who === lost ? undefined : (frame) => frames.push(decode(frame)));
  room.hidden.add(hidden.uid);
  room.silenced.add(muted.uid);
  setUpOwnRoom(room, owner, { type: "chat" });
  const list = [...players, ann, muted].map(({ uid }) => ({ uid, forbidden: Number(uid === muted.uid) }));
  const first = frames.find((frame) => JSON.stringify(frame).includes('"game":""'));
  expect(first).toMatchObject({ content: { data: { list } } });
  expect(room.visitors.has(bot.uid)).toBe(false);
});

test("under the older rules a user has one room, which is set up after it was created", () => {
  const me = person({ role: 2, title: 1 });
  expect([ownRooms(me), legacyOwnRoomStateOf(me).state]).toEqual([[], "new"]);
  const room = createOwnRoom(me, {});
  expect(legacyOwnRoomStateOf(me)).toEqual({ state: "create", rid: room.config.rid });
  setUpOwnRoom(room, me, { name: "新家", type: "bill" });
  expect(legacyOwnRoomStateOf(me).state).toBe("modify");
  setClosed(room, me, true);
  expect(legacyOwnRoomStateOf(me).state).toBe("closedBySelf");
});

test("cheers raise a room's popularity even after their users have left, and do not prevent a password", () => {
  const [me, king] = [person(), person({ title: 4 })];
  const room = createOwnRoom(me, wish);
  for (const who of [me, king]) {
    enterRoom(room, who);
    room.cheers.set(who.uid, Number.POSITIVE_INFINITY);
  }
  expect(displayedOnlineCount(room)).toBe(702);
  setUpOwnRoom(room, me, { password: "1234" });
  leaveRoom(king.uid);
  // cheers of absent users still count, or else a drop would reveal that a hidden visitor has left
  expect(displayedOnlineCount(room)).toBe(201);
});
