import { decode } from "@msgpack/msgpack";
import { expect, test } from "vitest";
import { createTestClient } from "../../../server/testClient";
import { type Account, accounts } from "../../../world/accounts";
import { runBotsFor } from "../../../world/botSchedule";
import { shiftClock } from "../../../world/clock";
import { resumeGame } from "../../room/activeGames";
import { submitRoomLine } from "../../room/chat";
import { shownGameRecordOf } from "../../room/gameRecords";
import { restoreRoom, storedRoomCopies } from "../../room/kept";
import { rooms } from "../../room/rooms";
import { joinMic } from "../../room/seats";
import { enterRoom, leaveRoom } from "../../room/visits";
import { voiceListenersOf } from "../../room/voiceListenersOf";
import { countUnderVotes, underWinner } from "./countUnderVotes";
import { requireUnderGame } from "./Under";
import "./underApi";
import "./underLife";

const pass = async (ms: number) => {
  shiftClock(ms);
  await new Promise((done) => setTimeout(done, 1));
};

/** Real users on their seats, and what their phones were sent. */
function party(count: number) {
  const people = Array.from({ length: count }, (_, index) => accounts.create({ name: `玩家${index + 1}` }));
  const room = rooms.create(people[0] as Account, { type: "under" });
  const frames = people.map((who, position) => {
    const sent: Uint8Array[] = [];
    enterRoom(room, who, (frame) => sent.push(frame));
    joinMic(room, who, position);
    return sent;
  });
  const texts = () => frames.map((sent) => JSON.stringify(sent.splice(0).map((frame) => decode(frame))));
  return { room, people: people as [Account, Account, Account, Account, ...Account[]], game: requireUnderGame(room), texts };
}

test.each([
  [
    "the player with the most votes is out",
    [
      [2, [0, 1]],
      [0, [2]],
    ],
    false,
    "loser",
    [2],
  ],
  [
    "tied players speak again",
    [
      [3, [0]],
      [1, [2]],
    ],
    false,
    "pk",
    [1, 3],
  ],
  [
    "tied players stay after a second tie",
    [
      [3, [0]],
      [1, [2]],
    ],
    true,
    "drop",
    [1, 3],
  ],
  ["nobody is out without a vote", [], false, "none", []],
] as const)("%s", (_, votes, again, type, seats) => {
  expect(countUnderVotes(votes as never, again)).toEqual({ type, seats });
});

test("the undercover side wins once it is half of the remaining players", () => {
  expect([underWinner(3, 0), underWinner(3, 1), underWinner(2, 1), underWinner(4, 2), underWinner(5, 2)]).toEqual([
    "populace",
    undefined,
    "under",
    "under",
    undefined,
  ]);
});

test("in the strict mode players speak in turn, a vote ends the game, and no phone is sent a secret of others", async () => {
  const { room, people, game, texts } = party(4);
  const [host, ...guests] = people;
  expect(() => game.start(guests[0])).toThrow("房主位");
  texts();
  game.start(host);
  const { aid, unders, words } = game.state;
  const own = people.map(({ uid }) => game.wordOf(uid, aid));
  expect(own.filter((word) => word === words.under)).toHaveLength(1);
  expect(() => game.wordOf(host.uid, aid - 1)).toThrow("没有参加");
  await pass(2100);
  await pass(3100);
  for (let turn = 0; turn < 4; turn++) {
    const { current } = game.state;
    const heard = people.filter(({ uid }) => voiceListenersOf(`${room.config.rid}`, uid, 1));
    expect(heard).toEqual([people[current]]);
    expect(() => game.pass(people[(current + 1) % 4] as Account)).toThrow("还没轮到你");
    game.pass(people[current] as Account);
  }
  expect(game.state.phase).toBe("vote");
  const under = unders[0] as number;
  const other = (under + 1) % 4;
  expect(() => game.vote(people[under] as Account, under)).toThrow("不能投票给自己");
  game.vote(people[under] as Account, other);
  expect(() => game.vote(people[under] as Account, other)).toThrow("已经投过票");
  for (const told of texts()) expect(told).not.toMatch(new RegExp(`${words.under}|${words.populace}|"un_role":"[pu]`));
  for (const [position, who] of people.entries()) if (position !== under) game.vote(who, under);
  await pass(1100);
  expect(game.state).toMatchObject({ phase: "end", winner: "populace" });
  expect(room.lines.at(-1)?.content).toContain(`平民胜利。卧底是${under + 1}号`); // players who missed the end read the result here
  expect(shownGameRecordOf(people[other] as Account, "under")).toEqual({ populace: 1, under: 0 });
  expect(() => game.wordOf(host.uid, aid)).toThrow("没有参加");
  await pass(12_100);
  expect(game.state.phase).toBe("wait");
});

test("in the fun mode only the admin opens and closes votes, and ends the game", () => {
  const { people, game } = party(4);
  const [host, second, third] = people;
  game.setMode(host, true);
  game.start(host);
  game.state.phase = "desc";
  expect(() => game.openVote(second)).toThrow("管理员");
  game.setAdmin(host, 1);
  game.openVote(second);
  expect(game.state.until).toBe(0);
  game.vote(third, 0);
  game.vote(second, 3);
  game.closeVote(second);
  expect(game.state).toMatchObject({ phase: "result", outcome: { type: "pk", seats: [0, 3] } });
  expect(() => game.stop(host, game.state.aid)).toThrow("结束游戏");
  game.stop(second, game.state.aid);
  expect(game.state).toMatchObject({ phase: "wait", players: [] });
});

test("a simulated admin leads the fun mode even when he is out, and all have the time to describe and vote", async () => {
  const { people, game } = party(6);
  const [host] = people;
  for (const who of people) who.simulated = true;
  game.setMode(host, true);
  game.start(host);
  await pass(2100);
  await pass(3100);
  expect(game.phaseMessage(host.uid)).toEqual({ op: "game.under.ready" }); // clients then close the last vote's result
  game.state.out = [0];
  const { heard } = game.state;
  for (const phase of ["desc", "vote"] as const)
    for (let second = 0; game.state.phase === phase; second++) {
      expect(second, phase).toBeLessThan(60);
      await runBotsFor(1000);
      await pass(1000);
    }
  expect(new Set(heard.map(({ by }) => by)).size).toBe(5);
  expect(game.state.votes.flatMap(([, voters]) => voters)).toHaveLength(5);
  for (const { uid } of people) leaveRoom(uid);
});

test("tied players vote as well if all but one are tied", () => {
  const { people, game } = party(4);
  game.start(people[0]);
  Object.assign(game.state, { phase: "vote", equals: [0, 1, 2] });
  expect([0, 1, 2, 3].map(game.mayVote)).toEqual([true, true, true, true]);
  game.state.equals = [0, 1];
  expect([0, 1, 2, 3].map(game.mayVote)).toEqual([false, false, true, true]);
});

test("a game in the fun mode continues without its admin, and ends without players", async () => {
  const { people, game } = party(4);
  const [host, second, ...others] = people;
  game.setMode(host, true);
  game.start(host);
  await pass(2100);
  await pass(3100);
  leaveRoom(host.uid);
  game.openVote(second);
  for (const { uid } of [second, ...others]) leaveRoom(uid);
  for (let second = 0; game.isRunning; second++) {
    expect(second, game.state.phase).toBeLessThan(60);
    await pass(1000);
  }
});

test("simulated players join a real one, play to the end, and start again only once he agrees, even after a restart", async () => {
  const room = rooms.find(118700011);
  const me = accounts.create({ name: "新来的" });
  for (let second = 0; second < 6; second++) await runBotsFor(1000);
  enterRoom(room, me);
  joinMic(room, me, -1);
  let { state } = requireUnderGame(room);
  const playUntil = async (isSo: () => boolean) => {
    for (let turn = 0; !isSo(); turn++) {
      await runBotsFor(1000);
      await pass(9000);
      expect(turn).toBeLessThan(300);
    }
  };
  await playUntil(() => state.phase === "end");
  const { aid } = state;
  await playUntil(() => state.phase === "wait");
  const copy = storedRoomCopies().find(({ config }) => config.rid === room.config.rid);
  restoreRoom(Object.assign(room, { rest: undefined }), copy as NonNullable<typeof copy>);
  resumeGame(room);
  state = requireUnderGame(room).state;
  for (let turn = 0; turn < 30; turn++) {
    await runBotsFor(1000);
    await pass(9000);
  }
  expect([state.phase, state.aid]).toEqual(["wait", aid]);
  expect(room.lines.some(({ content }) => content.includes("打1") || content.includes("打个1"))).toBe(true);
  submitRoomLine(room, me, "来");
  await playUntil(() => state.aid > aid);
  leaveRoom(me.uid);
});

test("simulated players describe in turn, repeat no text, and tell a new user once what to do", async () => {
  const room = rooms.find(118700029);
  const me = accounts.create({ name: "第一次来" });
  const game = requireUnderGame(room);
  enterRoom(room, me);
  joinMic(room, me, -1);
  const said = new Map<number, string>();
  for (let second = 0; game.state.phase !== "end"; second++) {
    const { next } = game.state;
    await runBotsFor(1000);
    expect(next.length - game.state.next.length).toBeLessThan(2);
    if (game.isRunning)
      for (const { messageId, content, extra } of room.lines) if (!("type" in extra)) said.set(messageId, content);
    await pass(1000);
    expect(second).toBeLessThan(900);
  }
  expect(new Set(said.values()).size).toBe(said.size);
  expect([...said.values()].filter((line) => line.includes("点过麦"))).toHaveLength(1);
  leaveRoom(me.uid);
});

test("a player who writes without end does not push out the statements of others", () => {
  const { room, people, game } = party(4);
  const [ann, ben] = people;
  game.start(ann);
  const { unders, words } = game.state;
  const [own, other] = unders.includes(1) ? [words.under, words.populace] : [words.populace, words.under];
  expect(() => submitRoomLine(room, ben, `我的词是 ${own}`)).toThrow("自己的词");
  expect([game.tells(ben, other), game.tells(ben)]).toEqual([false, true]); // refusing the other word would reveal it
  submitRoomLine(room, ben, "长在树上的");
  for (let line = 0; line < 20; line++) submitRoomLine(room, ann, "1号？2号？3号？4号？".repeat(6));
  expect(game.state.heard[0]).toMatchObject({ by: 1, text: "长在树上的" });
});

test("a start that is repeated after a lost response starts one game", async () => {
  const { room, people, game } = party(4);
  const ask = createTestClient(accounts.login(people[0], "his phone"));
  const start = (once: string) =>
    ask("roomunder/setState", new URLSearchParams({ rid: `${room.config.rid}`, uid: `${people[0]?.uid}`, state: "send", once }));
  const { aid } = game.state;
  const [first, again, anew] = [await start("a"), await start("a"), await start("b")];
  expect([first.msg, again.msg, anew.msg]).toEqual(["", "", "游戏已经开始了"]);
  expect(game.state.aid).not.toBe(aid);
});

test("simulated players wait for a host who has lost his connection", async () => {
  const { room, people } = party(1);
  await runBotsFor(120_000);
  const [host, ...guests] = room.visitors.keys();
  expect([host, guests.length > 3]).toEqual([people[0].uid, true]);
  leaveRoom(people[0].uid);
  await runBotsFor(30_000);
  expect([...room.visitors.keys()]).toEqual(guests);
});
