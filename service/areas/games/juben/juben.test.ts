/*
 * Plays the script game through its methods and its HTTP paths, and checks the script's data, the
 * start, leaving, scoring and what each player may see. `party` prepares six real players who are
 * one call away from the start, and `pass` moves the world's clock so that time limits can be
 * tested without waiting. One long test lets simulated players go through the whole script with a
 * real one. Several tests jump to a phase with `startPhase` instead of playing up to it.
 */
import { expect, test } from "vitest";
import { httpApp } from "../../../server/httpApp";
import { createTestClient } from "../../../server/testClient";
import { accountRelations } from "../../../world/accountRelations";
import { type Account, accounts } from "../../../world/accounts";
import { runBotsFor } from "../../../world/botSchedule";
import { shiftClock } from "../../../world/clock";
import { mayRead, submitRoomLine } from "../../room/chat";
import { type StoredRoomLine, waitsForPlayers } from "../../room/Room";
import "../../room/firstSeat";
import { rooms } from "../../room/rooms";
import { enterRoom, leaveRoom } from "../../room/visits";
import { countJubenVotes, parseJubenVotes } from "./countJubenVotes";
import { requireJubenGame, requireScript } from "./Juben";
import "./jubenApi";
import "./jubenLife";
import { lastFerry } from "./lastFerry";
import { linesOf } from "./paper";
import { publicJubenState } from "./publicJubenState";

/**
 * Moves the world's clock, then waits a real millisecond so that callbacks and promises can run
 * before the test looks at the result.
 */
const pass = async (ms: number) => {
  shiftClock(ms);
  await new Promise((done) => setTimeout(done, 1));
};

test("the script is complete", () => {
  const { roles, clues, searches, questions, culprit, scenes } = requireScript(1);
  for (const { story, meeting, sayings } of roles) {
    // Demands more than 300 characters of story and more than 75 for the meeting.
    expect(Math.min(story.length / 20, meeting.length / 5)).toBeGreaterThan(15);
    expect([sayings.selfIntroduction?.length, sayings.meeting?.length]).toEqual([2, 3]);
  }
  for (const [index, count] of searches.entries())
    expect(clues.filter(({ turn }) => turn === index + 1)).toHaveLength(count * roles.length); // each search finds something
  for (const { sid, thing, name, text } of clues) {
    // If a clue has a text but no `thing` or `name`, the second entry becomes empty and differs
    // from the text.
    expect([scenes.some((scene) => scene.sid === sid), thing && name && text]).toEqual([true, text]);
    expect(linesOf(text).length).toBeLessThan(7); // the text fits on its paper
  }
  expect(questions.every(({ answer }) => answer)).toBe(true);
  // The scoring knows the culprit both as a role and as the answer to the first question. Both
  // must mean the same person, so his option has to stand at the position of his role.
  expect(questions[0]?.options[culprit - 1]).toEqual({ id: questions[0]?.answer, text: roles[culprit - 1]?.name });
});

test("a room that was created before the script game was registered has a script", () => {
  const room = [...rooms.all.values()].find(({ config }) => config.name === "剧本杀·雾港末班船");
  expect(requireJubenGame(room).script).toBe(lastFerry);
  expect(room?.list).toHaveLength(6);
});

/** Six real people with their roles, all ready but the first. */
function party() {
  const people = Array.from({ length: 6 }, (_, index) => accounts.create({ name: `玩家${index + 1}` })) as [
    Account,
    Account,
    ...Account[],
  ];
  const room = rooms.create(people[0], { type: "juben" });
  const game = requireJubenGame(room);
  for (const [index, who] of people.entries()) {
    enterRoom(room, who);
    game.take(who, index + 1); // also gives him a seat
  }
  // The first player is left out because his readiness starts the game, and some tests need the
  // state before that.
  for (const who of people.slice(1)) game.getReady(who, true);
  return { room, game, people };
}

test("a ready player who moves up to the first seat starts the script", async () => {
  const { room, game, people } = party();
  const [host, second] = people;
  enterRoom(room, second, () => {});
  leaveRoom(host.uid);
  await pass(30_100);
  // Role 1 is free again, since leaving before the start empties a role. The second player was
  // ready, but counts as not ready now that he has the first seat.
  expect([room.list[0]?.uid, publicJubenState(game).list.map(({ ready }) => ready)]).toEqual([second.uid, [0, 0, 1, 1, 1, 1]]);
  enterRoom(room, host);
  game.take(host, 1);
  // The host no longer has the first seat, so this call only marks him as ready. The next one,
  // from the second player, starts the game.
  game.getReady(host, true);
  game.getReady(second, true);
  expect(game.isRunning).toBe(true);
});

test("players start once all are ready, and cannot use the role or the clues of others", () => {
  const { game, people } = party();
  const [host, second] = people;
  expect(() => game.take(second, 1)).toThrow("已经有人了");
  // One player who is not ready is enough to refuse the start.
  game.getReady(second, false);
  expect(() => game.getReady(host, true)).toThrow("其它玩家全部准备好才能开始！");
  game.getReady(second, true);
  expect([publicJubenState(game).state, publicJubenState(game).list.map(({ ready }) => ready)]).toEqual([
    "wait",
    [0, 1, 1, 1, 1, 1],
  ]);
  game.getReady(host, true);
  // The public state calls the phase `readStory` by the name `ready`.
  expect(publicJubenState(game).state).toBe("ready");
  expect(() => game.roleOf(second, 1)).toThrow("不是你的角色");
  expect(() => game.finish(second, "vote")).toThrow("已经结束");
  // The story is still being read, so the running turn is 0 and a search in turn 1 is refused.
  expect(() => game.clues.search(second, 1, 1)).toThrow("已经结束");
  // Skips the steps before the first search; roles and seats were already fixed by the start.
  game.startPhase("oneSearch", 0);
  const { cover } = game.clues.search(host, 1, 2);
  expect(cover).toMatch(/^juben\/paper\/[\w-]{36}\.svg$/);
  const clue = game.state.found[0]?.clue ?? 0;
  // The second player asks with his own role, so the list is empty because the clue is private,
  // not because he is refused.
  expect(game.clues.shownTo(second, 2, 2)).toEqual([]);
  expect(() => game.clues.publish(second, clue)).toThrow("没有这条线索");
  expect(() => game.clues.collect(second, clue)).toThrow("没有这条线索");
  game.clues.publish(host, clue);
  expect(game.clues.shownTo(second, -1, 2)).toHaveLength(1);
  // Once public, the clue is visible to the second player, so the refusal now comes from the check
  // of the finder.
  expect(() => game.clues.publish(second, clue)).toThrow("不是你的");
  // The first turn allows three searches. With the one above, these two use them up, and the
  // fourth fails on the allowance before the place is looked at.
  game.clues.search(host, 1, 2);
  game.clues.search(host, 1, 2);
  expect(() => game.clues.search(host, 1, 2)).toThrow("用完了");
});

test("a start that is repeated after a lost response succeeds, and an empty vote is refused", async () => {
  const { room, game, people } = party();
  const ask = createTestClient(accounts.login(people[0], "phone"));
  const post = (path: string, fields: object) =>
    ask(path, new URLSearchParams({ rid: `${room.config.rid}`, jid: "1", roleId: "1", ...fields }));
  // Both requests carry the same `once` key. If the second were carried out, it would be refused
  // because the game is already running.
  const start = () => post("juben/readyDone", { isCancel: "0", once: "the start" });
  expect([await start(), await start()]).toMatchObject([{ success: true }, { success: true }]);
  game.startPhase("vote", 0);
  // The first two votes are refused before the player is marked as done, so they do not use up his
  // vote and the third one succeeds.
  const votes = ["", "[]", '[{"qid":1,"opts":[11]}]'].map((ques) => post("juben/voteDone", { ques }));
  expect((await Promise.all(votes)).map(({ success }) => success)).toEqual([false, false, true]);
});

test("a player reads the messages of a player whom he has blocked only while the game runs", () => {
  const { room, game, people } = party();
  const [host, second] = people;
  accountRelations.block(host.uid, second.uid);
  // Sends a new message on each call, so the answer belongs to the phase in which that message was
  // written.
  const isRead = () => {
    submitRoomLine(room, second, "船长在说谎");
    return mayRead(host.uid, room.lines.at(-1) as StoredRoomLine);
  };
  expect(isRead()).toBe(false);
  game.getReady(host, true);
  expect(isRead()).toBe(true);
});

test("a player who leaves delays nobody, and gets his seat again when he comes back", async () => {
  const { room, game, people } = party();
  const [host, gone, ...others] = people;
  game.getReady(host, true);
  // All but one have finished, so the phase still waits for him.
  for (const who of [host, ...others]) game.finish(who, "readStory");
  await pass(1100);
  expect(game.state.phase).toBe("readStory");
  leaveRoom(gone.uid);
  expect(waitsForPlayers(room)).toBe(false); // the player's seat is kept for him
  // The same 1.1 seconds that changed nothing before are enough now, because his leaving makes
  // `left` check again whether anybody is still awaited.
  await pass(1100);
  expect(game.state.phase).toBe("selfIntroduction");
  // A player who is away keeps his position and is reported as done with the new step. After his
  // return the flag is 0, and the others wait for him again.
  expect(publicJubenState(game).list[1]).toMatchObject({ uid: gone.uid, position: 1, read: 1, self: 1 });
  enterRoom(room, gone);
  expect([room.list[1]?.uid, publicJubenState(game).list[1]?.self]).toEqual([gone.uid, 0]);
});

test("a game that all players have left ends after some minutes, and others may sit down", async () => {
  const { room, game, people } = party();
  game.getReady(people[0], true);
  for (const { uid } of people) leaveRoom(uid);
  // The wait is 300 seconds and starts anew when the last real player leaves. The first one runs
  // out at 300 seconds, while a player is back, and does nothing. The second starts at 400 seconds
  // and ends at 700: at 600 the game still runs, at 701 it is over. The reading time of 15 minutes
  // plays no part in this.
  await pass(200_000);
  enterRoom(room, people[1]);
  await pass(200_000);
  leaveRoom(people[1].uid);
  await pass(200_000);
  expect([game.state.phase, waitsForPlayers(room)]).toEqual(["readStory", false]);
  await pass(101_000);
  expect([game.state.phase, waitsForPlayers(room)]).toEqual(["wait", true]);
});

test("the culprit wins unless most players name him, and players who named another one lose", () => {
  // Option 99, question 9 and the `null` entry do not fit the script and must vanish without
  // spoiling the valid votes.
  const right = {
    votes: parseJubenVotes(lastFerry, '[{"qid":1,"opts":[15,99]},{"qid":2,"opts":[23]},{"qid":9,"opts":[1]},null]'),
  };
  expect(right.votes).toEqual({ 1: [15], 2: [23] });
  expect(["", "7", '{"qid":1}'].map((text) => parseJubenVotes(lastFerry, text))).toEqual([{}, {}, {}]);
  const wrong = { votes: { 1: [11] } };
  const none = { votes: {} };
  // Options 15 and 11 get two votes each, and a tie does not catch the culprit. Role 1 keeps 5
  // points for each of his two right answers.
  expect(countJubenVotes(lastFerry, [right, right, wrong, none, wrong, none], 1)).toMatchObject({
    isWin: 0,
    identity: 0,
    score: 10,
  });
  // Three votes against two catch the culprit, so role 1 gets 10 more points, while role 4 named
  // somebody else and gets nothing.
  const parts = [right, right, right, wrong, wrong, none];
  expect(countJubenVotes(lastFerry, parts, 1)).toMatchObject({ isWin: 1, identity: 0, score: 20 });
  expect(countJubenVotes(lastFerry, parts, 4)).toMatchObject({ isWin: 0, identity: 0, score: 0 });
  const escaped = countJubenVotes(lastFerry, parts, 5);
  expect(escaped).toMatchObject({ isWin: 0, identity: 1, score: 0 });
  // Voters are listed by role number, counted from 1, not by their index in `parts`.
  expect(escaped.voteRes[0]).toMatchObject({ answer: "15", options: { 0: { voteRoles: [4, 5] }, 4: { voteRoles: [1, 2, 3] } } });
});

test("simulated players play a whole script with a real one, and find all clues", async () => {
  const room = rooms.find(118700043);
  const game = requireJubenGame(room);
  const me = accounts.create({ name: "新来的" });
  const said = new Set<string>();
  // Advances the simulated players and the clock second by second until the condition holds, and
  // fails after 600 rounds instead of hanging. Sayings are gathered in every round because a new
  // step resets how much has been said.
  const wait = async (until: () => unknown) => {
    for (let second = 0; !until(); second++) {
      await runBotsFor(1000);
      await pass(1000);
      for (const { text } of publicJubenState(game).said) said.add(text);
      expect(second).toBeLessThan(600);
    }
  };
  enterRoom(room, me);
  enterRoom(room, accounts.create({ name: "只看看" }));
  await wait(() => game.state.parts.filter(({ uid }) => uid).length === 3);
  // Takes the first role that is still free; its number is the index plus one.
  game.take(me, game.state.parts.findIndex(({ uid }) => !uid) + 1);
  game.getReady(me, true);
  await wait(() => game.isRunning);
  for (const step of game.steps) {
    expect(game.state.phase).toBe(step);
    const { role } = game.roleOf(me);
    // Outside the searches the turn is 0 and nothing is left, so the loop does not run.
    for (let left = game.clues.surplusOf(role.id, game.turn); left > 0; left--) {
      const place = game.script.scenes.find(({ sid }) => game.clues.hiddenAt(sid).length);
      game.clues.search(me, game.turn, place?.sid ?? 0);
    }
    // The votes are passed in every step, but only those given in the step `vote` reach the
    // result.
    game.finish(me, step, { 1: [15] });
    await wait(() => game.state.phase !== step);
  }
  expect(game.state.phase).toBe("voteResult");
  const others = game.script.roles.filter(({ id }) => id !== game.roleOf(me).role.id);
  // The real player's role has no sayings here, so exactly those of the other five must have
  // appeared. Two equal sentences would also fail, because the set keeps one.
  expect([...said].sort()).toEqual(others.flatMap(({ sayings }) => Object.values(sayings).flat()).sort());
  expect(game.state.found).toHaveLength(game.script.clues.length);
  // The player published nothing himself, so these clues were published by the simulated players.
  expect(game.clues.shownTo(me, -1, undefined).length).toBeGreaterThan(24);
  leaveRoom(me.uid);
  // Ten minutes exceed both the wait for a real player and the six minutes of the result.
  await pass(600_000);
  expect(publicJubenState(game)).toMatchObject({ state: "wait", list: { 0: { ready: 0 } } });
});

test("no request returns what belongs to another player, or the truth before the vote", async () => {
  const { room, game, people } = party();
  const [host, second] = people;
  game.getReady(host, true);
  const rid = `${room.config.rid}`;
  const [one, stranger] = [
    createTestClient(accounts.login(host, "phone")),
    createTestClient(accounts.login(accounts.create({ name: "路过" }), "phone")),
  ];
  const form = (fields: object) => new URLSearchParams({ rid, jid: "1", roleId: "1", ...fields });
  expect((await one("juben/roleStory", form({}))).data).toMatchObject({ content: game.script.roles[0]?.story });
  // The requests name a role that is not the player's, come from somebody without a role, or ask
  // for something before its step. The last one names another room.
  const refused = [
    await one("juben/roleStory", form({ roleId: "5" })),
    await one("juben/roleStory", form({ roleId: "" })),
    await stranger("juben/roleStory", form({})),
    await stranger("juben/myClues", form({ sid: "-1" })),
    await one("juben/publicStory", form({})),
    await one("juben/roleMeeting", form({})),
    await one("juben/voteInfo", form({})),
    await one("juben/voteResult", form({})),
    await one("juben/truth", form({})),
    await one("juben/grade", form({ score: "10" })),
    await one("juben/exitGame", form({ isDissolve: "0", rid: "1" })),
  ];
  // Comparing the successful answers with an empty list shows in a failure which request got
  // through.
  expect(refused.filter(({ success }) => success)).toEqual([]);
  game.startPhase("oneSearch", 0);
  const { cover } = game.clues.search(second, 1, 1);
  // Fetched without a login, since the code in the path is enough.
  const picture = await httpApp.request(`http://api.quorin.localhost/${cover}`);
  expect([picture.status, await picture.text()]).toEqual([200, expect.stringContaining("雾钟规程")]);
  // A clue's id is not its code, so it opens no picture.
  expect((await httpApp.request("http://api.quorin.localhost/juben/paper/1.svg")).status).toBe(404);
});
