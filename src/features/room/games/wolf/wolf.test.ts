/*
 * Tests the game's rules without drawing anything. The first tests feed raw fields or votes to the
 * plain readers. The later ones build a whole game with a fake room, in which the clock stands at
 * 100, and then emit events or change the stored phase as the service would. Tests in which the
 * game has to react pass a live signal and abort it at the end, so that no listener is left behind
 * for the next case.
 */
import { runInAction } from "mobx";
import { expect, test, vi } from "vitest";
import { Events } from "../../../../base/events";
import { Config } from "../../../../base/phone/Config";
import { Session } from "../../../../base/session/Session";
import { unpack } from "../../../../link/unpack";
import { stack } from "../../../../toolkit/stack";
import { readRoomConfig, readRoomSeat, upsertRecord } from "../../session/records";
import { phaseName, showsTime } from "./phases";
import { readVoteTable } from "./readVoteTable";
import { readWolfPlayer, readWolfRecord } from "./records";
import { voteOutcome } from "./voteOutcome";
import { WolfGame } from "./WolfGame";
import { loadSeenRole } from "./wolfApi";
import { wolfMicrophone } from "./wolfMicrophone";

vi.mock("../../page/findRoomPages", () => ({ findRoomPages: () => [{}] }));

/**
 * Sends raw fields through the same record function that the room uses, so the reader gets them in
 * their stored form.
 */
const game = (words: object) => readWolfRecord(upsertRecord(undefined, () => ({}), { ...words }) as never);

test("an unexpected state from the service is read as no game, and no role", () => {
  expect(game({})).toMatchObject({ phase: "wait", isRunning: false, count: 1, mode: 0 });
  // A count of 0 has to survive as the first night; only a missing count becomes 1.
  expect(game({ wo_state: "NIGHT.ACTION", wo_count: 0 })).toMatchObject({ phase: "nightAction", isNight: true, count: 0 });
  // Different case and a dot are accepted in the line above, but an underscore makes the name
  // unknown.
  expect(game({ wo_state: "night_action" }).phase).toBe("wait");
  const player = (words: object) => readWolfPlayer(upsertRecord(undefined, readRoomSeat, { position: 0, uid: 1, ...words }));
  expect(player({ wo_role: "wolf", wo_isDead: "1", wo_origin: 9 })).toMatchObject({ role: "wolf", isDead: true, origin: 9 });
  // Plain objects inherit "constructor", so a role looked up as a property would be found by
  // mistake. A death flag of -1 does not count as dead.
  expect(player({ wo_role: "constructor", wo_isDead: -1 })).toMatchObject({ role: "none", isDead: false });
});

test.each([
  ["wait", 1, "准备阶段", false],
  ["GetRole", 0, "抢身份", true],
  ["NightPoison", 0, "首夜", true],
  ["Night", 2, "天黑", false],
  ["DaytimeVote", 3, "第 3 天", true],
  ["DaytimeDesc", 3, "第 3 天", false],
  ["GameEnd", 3, "准备阶段", false],
  ["End", 3, "结束", false],
])("in %s on day %i the table says %s", (wo_state, wo_count, name, time) => {
  const now = game({ wo_state, wo_count });
  expect([phaseName(now), showsTime(now.phase)]).toEqual([name, time]);
});

const closed = "room_cant_open_while_close_mic";
const waits = "room_not_your_turn_to_speak";
test.each([
  ["before a game", "wait", {}, {}, undefined, undefined],
  ["in his turn", "daytimeDesc", {}, { isTurn: true }, true, "room_cant_close_mic_in_speaking"],
  ["in his turn on a silenced seat", "daytimeDesc", {}, { isTurn: true, forbidden: true }, false, closed],
  ["in another player's turn", "daytimeDesc", {}, {}, false, waits],
  ["with his last words", "daytimeLastWords", { isDead: true }, { isTurn: true }, true, "room_cant_close_mic_in_speaking"],
  ["a wolf at night", "nightAction", { role: "wolf" }, {}, undefined, undefined],
  ["a dead wolf at night", "nightAction", { role: "wolf", isDead: true }, {}, false, waits],
  ["a sleeper", "nightAction", {}, {}, false, waits],
  ["a wolf at daybreak", "daytime", { role: "wolf" }, {}, false, waits],
  ["in a vote", "daytimeVote", {}, {}, undefined, undefined],
  ["the dead in a vote", "daytimeVote", { isDead: true }, {}, false, waits],
  ["at the end", "gameEnd", { isDead: true }, {}, undefined, undefined],
] as const)("whether a microphone may be open: %s", (_, wo_state, player, seat, mayTalk, refusal) => {
  // By default the player is a living villager on a seat that is neither silenced nor in turn; a
  // case names just what differs.
  const own = { role: "popular", isDead: false, ...player } as const;
  // An undefined mayTalk means that the game has no say about the microphone, unlike false, which
  // closes it and comes with a reason.
  expect(wolfMicrophone(game({ wo_state }), own, { forbidden: false, isTurn: false, ...seat })).toEqual({
    mayTalk,
    ...(refusal && { refusal }),
  });
});

test("the chat shows votes in the order in which they were sent, and those for unknown players as votes for nobody", () => {
  // Uids are the position plus 10, so uid 18 sits at position 8 and has seat number 9.
  const liveList = [3, 1, 8].map((position) => ({ origin: `${position + 10}`, position }));
  // The votes are unpacked from bytes because order matters. A plain object lists number-like keys
  // in ascending order, so 11 would come before 18, though seat 9 is expected first.
  const votes = unpack([0x83, 0xa2, 0x31, 0x38, 0x91, 13, 0xa2, 0x31, 0x31, 0x91, 0xa2, 0x31, 0x38, 0xa2, 0x2d, 0x31, 0x91, 11]);
  // The second dead player has no position. It is read as 0, which gives seat number 1.
  expect(readVoteTable({ liveList, voteResList: votes, deadList: [{ position: 8 }, {}] })).toEqual({
    rows: [
      { target: 9, voters: [4] },
      { target: 2, voters: [9] },
      { target: -1, voters: [2] },
    ],
    out: [9, 1],
  });
  // A list that is no list gives no players, so targets and voters all become -1 and end in one
  // row.
  expect(readVoteTable({ liveList: 7, voteResList: { 5: ["6"], "-1": [7] } }).rows).toEqual([{ target: -1, voters: [-1, -1] }]);
});

// In the second case the counts are [1, 1] because votes for -1 are left out, so the maximum
// occurs twice and it is a tie. In the third they are [2, 1], with one clear maximum, and the text
// stays empty. In the fourth no count remains although there are rows, so nobody voted. Without
// votes there are no rows either, and nothing is said.
test.each([
  [{ 7: ["8"], 9: ["7"] }, [3], "3号玩家出局"],
  [{ 7: ["8"], 9: ["7"], "-1": ["9"] }, [], "平票"],
  [{ 7: ["8", "9"], 9: ["7"] }, [], ""], // the service may tell later who is out
  [{ "-1": ["7", "8"], 9: [] }, [], "无人投票，无人出局"],
  [undefined, [], ""],
])("a vote with %j, and %j out, is described as far as it is known", (votes, out, text) => {
  expect(voteOutcome(votes, out)).toBe(text);
});

/** The game as the user `uid` sees it. The service tells the role on each seat. */
function table(uid: number, wo_state: string, seats: object[], { now = 100, life = AbortSignal.abort() } = {}) {
  // The clock does not move: a counter of 145 leaves 45 seconds, and one of 99 leaves 0.
  const socket = { secondsUntil: (end: number) => Math.max(0, end - now), timestamp: now, isIn: true };
  // The seat at position 0 belongs to uid 1, and so on. The case's own fields come last and can
  // replace these.
  const positions = seats.map((seat, position) =>
    upsertRecord(undefined, readRoomSeat, { position, uid: position + 1, wo_origin: position + 1, ...seat }),
  );
  const config = upsertRecord(undefined, readRoomConfig, { wo_state });
  const voice = { clientRole: 1, muted: false, change: vi.fn(async () => {}), follow() {} };
  const room = { config, positions, socket, voice, events: new Events(), purview: "normal" };
  // The user is set before the game is built, so the game sees him from the start.
  vi.spyOn(Session, "uid", "get").mockReturnValue(uid);
  return new WolfGame(room as never, life);
}
/**
 * Uids 1 and 3 are wolves, 2 is the seer and 4 a villager.
 */
const village = [{ wo_role: "wolf" }, { wo_role: "seer" }, { wo_role: "wolf" }, { wo_role: "popular" }];

test.each([
  ["a wolf", 1, ["wolf", "none", "wolf", "none"]],
  ["a villager", 4, ["none", "none", "none", "popular"]],
  ["a listener", 9, ["none", "none", "none", "none"]],
])("%s sees only the roles that he may know, whatever the service sends", (_, uid, roles) => {
  // All four roles are stored on the seats, so it is the game that has to hide them. Wolves know
  // each other, and uid 9 has no seat.
  const game = table(uid, "DaytimeVote", village);
  expect(game.room.positions.map(game.roleOf)).toEqual(roles);
});

// Among the seats whose counter is not yet past, the latest one speaks: of 120 and 145 it is 145.
// A counter equal to the clock, 100, still counts, while 99 does not.
test.each([
  ["the second speaker has his turn, though the first one's time is still there", [99, 145, 0], 1],
  ["a speaker who passed early may have some time left", [120, 145, 0], 1],
  ["a speaker's last second counts", [0, 0, 100], 2],
  ["nobody speaks after the last second", [0, 99, 0], -1],
])("%s", (_, counters, speaker) => {
  const seats = counters.map((counter) => ({ counter }));
  // The same seats in a vote have no speaker, because counters mean a turn only in a phase of
  // speech.
  expect([table(1, "DaytimeDesc", seats).speaker, table(1, "DaytimeVote", seats).speaker]).toEqual([speaker, -1]);
});

// The user is on the second seat. His own counter decides, 100 against 99, although the first
// seat's 400 is later.
test.each([
  ["speaks until his own time is over, though a manager has set a longer timer on another seat", [400, 100], true],
  ["waits while only another seat has time", [400, 99], false],
])("a player %s", (_, counters, hasTurn) => {
  const seats = counters.map((counter) => ({ counter, wo_isDead: 1 }));
  const game = table(2, "DaytimeLastWords", seats);
  // The controls need the user's own seat in the room, which the fake lacks, so it is added to a
  // copy of the room.
  const labels = Object.assign(game, { room: { ...game.room, position: game.ownSeat } })
    .controls([])
    .map(({ label }) => label);
  // Three answers must agree: whether he may talk, whether he is silenced, and whether he is
  // offered the button to pass the microphone on.
  expect([game.mayTalk(game.ownSeat as never), !game.silence, labels.includes("过麦")]).toEqual([hasTurn, hasTurn, hasTurn]);
});

test("the wolves' choices are kept for a wolf who looks at something else", () => {
  const end = new AbortController();
  const game = table(1, "NightAction", village, { life: end.signal });
  // The same wolf changes his mind from 2 to 4, so one entry with the later target must remain.
  // Texts from the service come out as numbers.
  for (const target of ["2", "4"]) {
    const wolfTarget = [{ position: 2, origin: "3", target }];
    game.room.events.emit("room.game.wolf", { data: { wolfTarget } });
  }
  end.abort();
  expect(game.kills).toEqual([{ wolf: 2, uid: 3, target: 4 }]);
});

// The last column lists the uids on offer. A wolf gets those outside the pack, others everybody
// but themselves, and the deal of roles offers nothing, since the seats do not tell its costs.
test.each([
  ["a wolf hunts", 1, "NightAction", "/wolf/kill", [2, 4]],
  ["the seer looks at the others", 2, "NightAction", "/wolf/choice", [1, 3, 4]],
  ["a villager sleeps", 4, "NightAction"],
  ["a villager votes by day", 4, "DaytimeVote", "/wolf/choice", [1, 2, 3]],
  ["a choice that the seats do not tell is not offered", 2, "GetRole"],
])("a player who was disconnected before a phase can act: %s", async (_, uid, wo_state, path?: string, users?: number[]) => {
  vi.useFakeTimers();
  const open = vi.spyOn(stack, "open").mockReturnValue({ close() {} } as never);
  const end = new AbortController();
  // The game starts in another phase because only a change of phase starts the recovery. No event
  // is emitted, which stands for the lost one.
  const { room } = table(uid, "Night", village, { life: end.signal });
  runInAction(() => upsertRecord(room.config, readRoomConfig, { wo_state }));
  // The seats are consulted a second after the change, so nothing would be open before that.
  await vi.advanceTimersByTimeAsync(1000);
  end.abort();
  vi.useRealTimers();
  const shown = path ? [[path, { users: users?.map((uid) => ({ uid })) }]] : [];
  // Matching is partial, so the other arguments of a dialog do not matter, but the number and
  // order of users do. The splice empties the spy for the next case.
  expect(open.mock.calls.splice(0)).toMatchObject(shown);
});

// The counter of 120 lies ahead of the clock, so in the phase of speech the wolf has the turn and
// his microphone is left alone. At daybreak the counter does not help him, and it is muted.
test.each([
  ["closes", "DaytimePublishDead", [[{ role: 1, muted: true }]]],
  ["stays open in his turn", "DaytimeDesc", []],
  ["goes on with the night", "NightPoison", []],
])("a wolf's microphone %s when his connection comes back in %s", (_, wo_state, calls) => {
  const end = new AbortController();
  const { room } = table(1, "NightAction", [{ wo_role: "wolf", counter: 120 }], { life: end.signal });
  runInAction(() => upsertRecord(room.config, readRoomConfig, { wo_state }));
  end.abort();
  expect(vi.mocked(room.voice.change).mock.calls).toEqual(calls);
});

test("a role that did not reach the seer is requested again, as his dialog has closed", async () => {
  await Config.init();
  await Session.setValues({ uid: 7, token: "t" });
  vi.useFakeTimers();
  const answer = new Response('{"success":true,"data":{"role":{"position":1,"role":"wolf"}}}');
  // The first request fails like a broken connection and the second one succeeds, so the result
  // can come only from a repetition.
  vi.spyOn(globalThis, "fetch").mockRejectedValueOnce(new TypeError("The line is cut")).mockResolvedValueOnce(answer);
  const seen = loadSeenRole(1, 2);
  // Fake time has to pass before the repeated request is awaited, or the test would hang on a
  // timer that never runs.
  await vi.advanceTimersByTimeAsync(1000);
  expect(await seen).toEqual({ position: 1, role: "wolf" });
  vi.useRealTimers();
});
