/*
 * Runs searches for players on fake timers and judges them by the messages that each user would
 * have received. `lines` says who is connected and `heard` collects what was pushed to whom, so a
 * test can cut a connection or read the room a user was sent to. Searches and visits are cleared
 * before each test, but rooms stay, so later tests may meet rooms of earlier ones.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { appSockets } from "../../server/clientSockets";
import { accountRelations } from "../../world/accountRelations";
import { type Account, accounts } from "../../world/accounts";
import { runBotsFor } from "../../world/botSchedule";
import { changeRoom } from "../room/changeRoom";
import { sayInRoom } from "../room/chat";
import { setUpOwnRoom } from "../room/own";
import { type MatchPreferences, seatOf } from "../room/Room";
import { rooms } from "../room/rooms";
import { joinMic } from "../room/seats";
import { enterRoom, leaveRoom } from "../room/visits";
import { matchmaking } from "./matchmaking";
import { startRecruiting } from "./recruiting";
import "./teamsLife";

const lines = new Map<number, object>();
const heard = new Map<number, string[]>();
// A stored object becomes a list of one connection; without an entry the list is empty, which
// counts as disconnected.
vi.spyOn(appSockets, "of").mockImplementation((uid) => [lines.get(uid) ?? []].flat() as never);
vi.spyOn(appSockets, "push").mockImplementation((uid, name, data) => {
  const { rid = "", count = "" } = data as { rid?: string; count?: number };
  // A message without a room or count, such as "match.fail ", keeps its trailing space, which the
  // expectations must include.
  heard.set(uid, [...(heard.get(uid) ?? []), `${name} ${rid}${count}`]);
  return true;
});

const wechat: MatchPreferences = { areas: ["20"], preferences: ["20"] };
const qq: MatchPreferences = { areas: ["21"], preferences: ["20"] };
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);
/**
 * Takes the latest result and cuts off "match.succ ", which is 11 characters long. Undefined means
 * that no room was found.
 */
const roomFor = ({ uid }: Account) =>
  heard
    .get(uid)
    ?.findLast((line) => line.startsWith("match.succ"))
    ?.slice(11);

function person() {
  const who = accounts.create();
  lines.set(who.uid, {});
  return who;
}

/** A host who sits in his own room and calls for one player. */
function caller(wish = wechat) {
  const host = person();
  const room = rooms.create(host, { type: "king", seats: 6 });
  enterRoom(room, host);
  joinMic(room, host, 0);
  // The host must be seated first, or the call is refused. With him alone seated, the call runs
  // until 1 + 1 = 2 players sit, which leaves one place.
  startRecruiting(room, host, { need: 1, wish, opensSeats: false });
  return { host, room };
}

vi.useFakeTimers();
beforeEach(() => {
  // Searches left over from an earlier test would otherwise be matched with those of the next one.
  for (const uid of lines.keys()) {
    matchmaking.stop(uid);
    leaveRoom(uid);
  }
});

test.each([
  ["the same game are matched", "king", wechat, true],
  ["the same game in different areas are not", "king", qq, false],
  ["different games are not", "chook", wechat, false],
])("two users who look for %s", async (_, type, wish, meet) => {
  const [ann, ben] = [person(), person()];
  matchmaking.start(ann, "king", wechat);
  matchmaking.start(ben, type, wish);
  await pass(8);
  // Without a match the first value requires that ann has no room, and the second then requires
  // the same of ben.
  expect([roomFor(ann) !== undefined, roomFor(ben) === roomFor(ann)]).toEqual([meet, meet || roomFor(ann) === undefined]);
});

test("a user who no longer sends requests is not matched, as his request to stop may have got lost", async () => {
  const [ann, ben] = [person(), person()];
  matchmaking.start(ann, "king", wechat);
  // By now ann's last request is too old for her to be offered as a partner, but her search is
  // still stored, so that `ask` can revive it below.
  await pass(15);
  matchmaking.start(ben, "king", wechat);
  await pass(8);
  expect([roomFor(ann), roomFor(ben)]).toEqual([undefined, undefined]);
  matchmaking.ask(matchmaking.of(ann.uid) as never);
  await pass(8);
  expect(roomFor(ann)).toBeTruthy();
  expect(roomFor(ben)).toBe(roomFor(ann));
});

test("users are not matched with people they have blocked, and learn after a long time that nobody was found", async () => {
  const [ann, ben] = [person(), person()];
  accountRelations.block(ann.uid, ben.uid);
  matchmaking.start(ann, "king", wechat);
  matchmaking.start(ben, "king", wechat);
  // Nobody repeats a request here, so a search ends at the latest when its only request is a
  // minute old. The failure is heard once because the search is deleted with it.
  await pass(185);
  expect([heard.get(ann.uid), heard.get(ben.uid)]).toEqual([["match.fail "], ["match.fail "]]);
});

test("a call brings players who fit, no more than it asked for, and then ends", async () => {
  const { host, room } = caller();
  const [ann, ben, far] = [person(), person(), person()];
  matchmaking.start(far, "king", qq);
  matchmaking.start(ann, "king", wechat);
  await pass(4);
  matchmaking.start(ben, "king", wechat);
  await pass(4);
  // The place reserved for ann already counts against the call, so ben gets nothing although she
  // has not entered yet. The search of far came first, but his area does not fit.
  expect([ann, ben, far].map(roomFor)).toEqual([`${host.uid}`, undefined, undefined]);
  // The entry hook ends ann's search and gives her a seat, which brings the room to the two seated
  // players at which the call is complete.
  enterRoom(room, ann);
  expect(seatOf(room, ann.uid)).toBeDefined();
  expect(room.call).toBeUndefined();
});

test("a player who is called to a personal room, which seats all who enter, comes in", async () => {
  const { room } = caller();
  room.config.property = "private";
  const ann = person();
  matchmaking.start(ann, "king", wechat);
  await pass(4);
  enterRoom(room, ann);
  expect(seatOf(room, ann.uid)).toBeDefined();
});

test("a user who searches again is sent to another room that fits as well", async () => {
  const rids = [caller(), caller()].map(({ host }) => host.uid);
  const ann = person();
  const found: number[] = [];
  for (const _ of [1, 2]) {
    matchmaking.start(ann, "king", wechat);
    await pass(4);
    const rid = Number(roomFor(ann));
    found.push(rid);
    enterRoom(rooms.find(rid), ann);
    leaveRoom(ann.uid);
    // Ann's visit used up the call. Renewing it makes both rooms call again, so the second search
    // has a real choice between them.
    startRecruiting(rooms.find(rid), rooms.find(rid).owner, { need: 1, wish: wechat, opensSeats: false });
  }
  // Which room comes first does not matter. Both lists are sorted as text, in the same way, so
  // they stay comparable.
  expect(found.sort()).toEqual(rids.sort());
});

test("a result is repeated until the user comes, waits a minute for a lost connection, and is dropped when he stops", async () => {
  const { host, room } = caller();
  const ann = person();
  matchmaking.start(ann, "king", wechat);
  await pass(4);
  // The set hides repetitions: the count is sent once after one second, then the result each
  // second. The count is 1 because only the host is there besides ann.
  expect(new Set(heard.get(ann.uid))).toEqual(new Set(["match.user.count 1", `match.succ ${host.uid}`]));
  // While ann is disconnected nothing is pushed, but her place stays reserved. Both absences stay
  // below the minute after which a search is dropped.
  for (const away of [0, 50]) {
    heard.delete(ann.uid);
    lines.delete(ann.uid);
    await pass(away);
    lines.set(ann.uid, {});
    await pass(1);
    expect(roomFor(ann)).toBe(`${host.uid}`);
  }
  expect(matchmaking.freeIn(room)).toBe(0);
  // The result was first sent after 2 seconds and about 56 have passed. Ten more exceed the minute
  // that a result is repeated, so the search goes and its place is free again.
  await pass(10);
  expect([matchmaking.freeIn(room), matchmaking.of(ann.uid)]).toEqual([1, undefined]);

  const ben = person();
  matchmaking.start(ben, "king", wechat);
  // One second is enough to reserve the place and send the count, but not the result, so ben stops
  // before he learns of the room.
  await pass(1);
  expect(matchmaking.freeIn(room)).toBe(0);
  matchmaking.stop(ben.uid);
  await pass(10);
  expect([roomFor(ben), matchmaking.freeIn(room)]).toEqual([undefined, 1]);
});

test("a locked room cannot call for players, and takes none from other rooms", async () => {
  const [locked, open] = [caller(), caller()];
  setUpOwnRoom(locked.room, locked.host, { password: "1234" });
  expect(locked.room.call).toBeUndefined();
  expect(() => startRecruiting(locked.room, locked.host, { need: 1, wish: wechat, opensSeats: false })).toThrow("请先解锁");
  // Runs the job that sends simulated players to calling rooms once. Only the open room gains a
  // visitor beside its host.
  await runBotsFor(3000);
  expect([locked, open].map(({ room }) => room.visitors.size)).toEqual([1, 2]);
});

test("a room of the service is reset for the next team", async () => {
  const meet = async () => {
    const team = [person(), person()] as const;
    for (const who of team) matchmaking.start(who, "king", wechat);
    await pass(8);
    return { team, rids: team.map(roomFor) };
  };
  const first = await meet();
  // Matched players become admins of the service's room, which is why the first of them can change
  // it below.
  const room = rooms.find(Number(first.rids[0]));
  for (const who of first.team) enterRoom(room, who);
  const { name } = room.config;
  setUpOwnRoom(room, first.team[0], { name: "我们的秘密", type: "chook", password: "1234" });
  sayInRoom(room, "明天老时间", {}, first.team[0]);
  // In this mode matched players would not be seated on entry, so the seats of the next team show
  // that the mode was reset too.
  changeRoom(room, () => void (room.config.mode = "lock"), first.team[0], "admin");
  // A room is only used again once it has no visitors and nobody is on the way to it.
  for (const { uid } of first.team) leaveRoom(uid);

  const next = await meet();
  expect(next.rids).toEqual(first.rids);
  for (const who of next.team) enterRoom(room, who);
  expect(next.team.every(({ uid }) => seatOf(room, uid))).toBe(true);
  expect([room.config.name, room.config.type, room.password, room.list.length]).toEqual([name, "king", "", 6]);
  expect(room.lines.map(({ content }) => content)).not.toContain("明天老时间");
});
