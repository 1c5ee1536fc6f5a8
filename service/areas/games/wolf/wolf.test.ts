import { decode } from "@msgpack/msgpack";
import { expect, test, vi } from "vitest";
import type { RoomOperation } from "../../../../wire/room";
import type { WolfRole } from "../../../../wire/wolf";
import { type Account, accounts } from "../../../world/accounts";
import { runBotsFor } from "../../../world/botSchedule";
import { now, shiftClock } from "../../../world/clock";
import { presence } from "../../../world/presence";
import { payFromPurse } from "../../pay/purse";
import { quoteAtShownPrice, quotePurchase } from "../../pay/sales";
import { resumeGame } from "../../room/activeGames";
import { submitRoomLine } from "../../room/chat";
import { checkRevealsNoSecret } from "../../room/checkRevealsNoSecret";
import { shownGameRecordOf } from "../../room/gameRecords";
import { opMic } from "../../room/manage";
import { setUpOwnRoom } from "../../room/own";
import { presenceOf } from "../../room/presenceOf";
import { rooms } from "../../room/rooms";
import { joinMic, leavelMic } from "../../room/seats";
import { personalRoomState, stateFor } from "../../room/state";
import { enterRoom, leaveRoom } from "../../room/visits";
import { voiceListenersOf } from "../../room/voiceListenersOf";
import { freshNight, mostChosenSeats, nightDeaths } from "./night";
import { wolfWinner } from "./roles";
import { speechesOf } from "./talk/speech";
import { requireWolfGame, type Wolf } from "./Wolf";
import { wolfActs } from "./wolfActs";
import "../../gift/roomGifts";
import "./wolfApi";
import "./wolfLife";

const pass = async (ms: number) => {
  shiftClock(ms);
  await new Promise((done) => setTimeout(done, 1));
};

/** Seats 0 to 2 are the wolves, then seer, witch, the guard or hunter, and three villagers. */
const cast: WolfRole[] = ["wolf", "wolf", "wolf", "seer", "witch", "guard", "popular", "popular", "popular"];

/** Names of all fields that messages about phases may have. */
const words = (
  "roles roleInfo robInfo win data.guard data.seer data.wolf wolfTarget data.deadInfo data.isFirstNight data.list " +
  "deadList gunList voteList voteResList liveList pkList userInfo"
).split(" ");
/** Names of the fields in an operation's `data`, and in the `data` within it. */
const wordsIn = (told: RoomOperation | undefined) => {
  const { data, ...others }: Record<string, unknown> = { ...(told as { data?: object } | undefined)?.data };
  return [...Object.keys(others), ...Object.keys(data ?? {}).map((key) => `data.${key}`)];
};

/** Nine real users on their seats, and what their phones were sent. */
function party(mode: 1 | 2 = 1) {
  const people = Array.from({ length: 9 }, (_, index) => accounts.create({ name: `玩家${index + 1}`, money: 1000 }));
  const room = rooms.create(people[0] as Account, { type: "wolf" });
  const frames = people.map((who, position) => {
    const sent: Uint8Array[] = [];
    enterRoom(room, who, (frame) => sent.push(frame));
    joinMic(room, who, position);
    return sent;
  });
  const wolf = requireWolfGame(room);
  const at = (seat: number) => people[seat] as Account;
  const uid = (seat: number) => at(seat).uid;
  /** Lets time pass until this phase comes by itself. */
  const until = async (phase: string) => {
    for (let second = 0; wolf.state.phase !== phase; second++) {
      for (const { uid } of people) expect(words).toEqual(expect.arrayContaining(wordsIn(wolf.phaseMessage(uid))));
      expect(personalRoomState(room, -1)).toEqual(personalRoomState(room, 1)); // all who only watch are sent the same
      expect(second, `${phase} after ${wolf.state.phase}`).toBeLessThan(600);
      await pass(1000);
    }
  };
  const begin = async (roles = cast.map((role) => (role === "guard" && mode === 2 ? "hunter" : role))) => {
    wolf.setMode(at(0), mode);
    wolf.start(at(0));
    await until("publishRole");
    wolf.state.roles = [...roles];
    await until("nightAction");
  };
  /** Lets one player give another a gift, which could point at him without a word. */
  const giveTo = (seat: number, giver: Account) => () =>
    quotePurchase("package", giver, { rid: room.config.rid, uids: `${uid(seat)}`, giftId: 1, giftNum: 1 });
  const texts = () => frames.map((sent) => sent.splice(0).map((frame) => JSON.stringify(decode(frame))));
  return { room, wolf, at, uid, until, begin, giveTo, texts };
}

test.each([
  [{ victim: 3 }, [3]],
  [{ victim: 3, guarded: 3 }, []],
  [{ victim: 3, isSaved: true }, []],
  [{ victim: 3, guarded: 3, isSaved: true }, []],
  [{ victim: 3, guarded: 3, poisoned: 3 }, [3]],
  [{ victim: 5, poisoned: 1 }, [1, 5]],
  [{}, []],
])("after a night with %o these players are dead: %o", (night, dead) => {
  expect(nightDeaths({ ...freshNight(), ...night })).toEqual(dead);
});

test("wolfWinner returns the winner, and mostChosen the seats with the most votes", () => {
  const winner = (roles: string) => wolfWinner(roles.split(" ") as WolfRole[]);
  expect([winner("wolf popular seer"), winner("seer popular"), winner("wolf seer"), winner("wolf popular")]).toEqual([
    undefined,
    "good",
    "wolves",
    "wolves",
  ]);
  expect([winner("witch"), wolfWinner([])]).toEqual(["draw", "draw"]);
  const votes = [0, 4, 2, 4, 2, 7].map((target, voter) => [voter, target] as const);
  expect([mostChosenSeats(votes), mostChosenSeats([])]).toEqual([[4, 2], []]);
});

test("only the player who gets a role pays for it, at the price that he was shown", async () => {
  const { room, wolf, at, until } = party();
  const bid = (seat: number, role: string, money: number) =>
    payFromPurse(at(seat), quoteAtShownPrice("wolf-role", at(seat), { rid: room.config.rid, role, money }));
  wolf.setMode(at(0), 1);
  wolf.start(at(0));
  for (const seat of [2, 5]) bid(seat, "seer", 600);
  expect(() => bid(2, "witch", 600)).toThrow("已经抢过");
  expect(() => bid(3, "seer", 0)).toThrow("价格");
  expect(() => bid(3, "hunter", 400)).toThrow("没有这个身份");
  expect([at(2).money, at(5).money]).toEqual([1000, 1000]);
  await until("publishRole");
  const seer = wolf.state.roles.indexOf("seer");
  expect(wolf.state.won).toEqual([seer]);
  expect([2, 5].map((seat) => at(seat).money)).toEqual([2, 5].map((seat) => (seat === seer ? 400 : 1000)));
  expect(() => bid(3, "witch", 600)).toThrow("现在不能");
});

test("at night each player acts once in his role, and no other phone is told of it", async () => {
  const { wolf, at, uid, begin, until, giveTo, texts } = party();
  await begin();
  texts();
  const { state } = wolf;
  const refused: [() => unknown, string][] = [
    [() => wolfActs.kill(wolf, at(3), uid(6)), "你不能"],
    [() => wolfActs.kill(wolf, at(0), uid(1)), "不能选择"],
    [() => wolfActs.kill(wolf, at(0), uid(6), true, 5), "现在不能"],
    [() => wolfActs.save(wolf, at(4), uid(6)), "现在不能"],
    [() => wolfActs.vote(wolf, at(6), uid(0)), "现在不能"],
    [() => wolfActs.guard(wolf, accounts.create(), uid(6)), "你不能"],
    [() => wolf.pass(at(0)), "还没轮到"],
    [() => wolf.explode(at(0)), "不能自爆"],
    [() => setUpOwnRoom(wolf.room, at(0), { type: "game" }), "不能修改房间类型"],
  ];
  for (const [act, reason] of refused) expect(act).toThrow(reason);
  wolfActs.kill(wolf, at(0), uid(6));
  wolfActs.kill(wolf, at(1), uid(7));
  wolfActs.kill(wolf, at(1), uid(6));
  expect(wolf.phaseMessage(uid(5), true)).toMatchObject({ op: "game.wolf.nightAction" }); // also after a reconnect
  wolfActs.guard(wolf, at(5), uid(5));
  expect(() => wolfActs.guard(wolf, at(5), uid(6))).toThrow("已经选择过");
  expect(wolfActs.see(wolf, at(3), uid(1))).toEqual({ position: 1, role: "wolf" });
  expect(wolfActs.see(wolf, at(3), uid(1))).toEqual({ position: 1, role: "wolf" }); // repeated after a lost response
  expect(() => wolfActs.see(wolf, at(3), uid(2))).toThrow("已经选择过");
  const told = texts();
  expect(told.map((frames) => frames.length > 0)).toEqual(cast.map((role) => role === "wolf"));
  expect(told[2]?.at(-1)).toContain(`"target":"${uid(6)}"`);
  const heard = cast.map((_, seat) => voiceListenersOf(`${uid(0)}`, uid(seat), 1));
  expect(heard.map((by) => (by instanceof Set ? [...by] : by))).toEqual([
    ...[0, 1, 2].map(() => [uid(0), uid(1), uid(2)]),
    ...Array(6).fill(false),
  ]);
  for (const who of [at(3), accounts.create()]) expect(() => submitRoomLine(wolf.room, who, "2号是狼")).toThrow("天黑了");
  expect(() => checkRevealsNoSecret(at(3), "2号是狼")).toThrow("暂时不能修改资料");
  expect(giveTo(1, at(3))).toThrow("不能送礼物");

  await until("nightAntidote");
  const known = texts().map((frames) => frames.join(""));
  expect(known.map((frame) => frame.includes("deadInfo"))).toEqual(cast.map((role) => role === "witch"));
  expect(known.slice(5).join("")).not.toMatch(/"wo_role":"(wolf|seer|witch)"/);
  const countdown = () => stateFor(wolf.room, uid(8)).config.counter;
  const usual = countdown();
  wolfActs.save(wolf, at(4), uid(6));
  expect(texts().flat()).toEqual([]);
  expect(countdown()).toBe(usual); // or else a player who reconnects could tell that the witch has chosen
  await until("nightPoison");
  expect(() => wolfActs.poison(wolf, at(4), uid(0))).toThrow("不能使用毒药");
  const isHeard = () => [0, 8].map((seat) => voiceListenersOf(`${uid(0)}`, uid(seat), 1));
  await until("daytime");
  expect(isHeard()).toEqual([false, false]); // all are muted at daybreak, as only a wolf could still be speaking
  await until("daytimePublishDead");
  expect(isHeard()).toEqual([true, true]);
  expect(state.dead).toEqual([]);
});

test("profiles and lists do not reveal which players are awake at night", async () => {
  const { uid, begin, until } = party();
  const shown = () => new Set(cast.map((_, seat) => JSON.stringify(presenceOf(uid(seat)))));
  for (const seat of cast.keys()) if (seat % 2) presence.see(uid(seat));
  await begin();
  const [asleep = "", ...others] = shown();
  expect(others).toEqual([]);
  await until("nightPoison");
  for (const seat of [0, 3]) presence.see(uid(seat));
  expect([...shown()].map((row) => row.includes(`"online_dateline":${JSON.parse(asleep).online_dateline},`))).toEqual([true]);
  const left = () => presence.lastSeen(uid(0));
  const whilePlaying = left();
  await until("daytimeDesc");
  const leaving = now();
  leaveRoom(uid(0));
  expect(left()).toBeGreaterThan(whilePlaying);
  expect(left()).toBeGreaterThan(leaving - 60_000); // last seen when he left the room, not when he last acted in the game
});

/** Records the phases with their seconds. Fails if a phase is ended early. */
function timesOf(wolf: Wolf) {
  const go = vi.spyOn(wolf, "startPhase");
  const hurry = vi.spyOn(wolf, "hurry");
  return () => {
    expect(hurry).not.toHaveBeenCalled();
    return go.mock.calls.splice(0).map(([phase, seconds]) => `${phase} ${seconds}`);
  };
}

test("a night always takes the same time, even if players are dead, have left or have chosen", async () => {
  const { wolf, room, at, uid, begin, until } = party();
  const { state } = wolf;
  const nightWith = async (events: () => unknown) => {
    await begin();
    const times = timesOf(wolf);
    await events();
    await until("daytimePublishDead");
    const passed = times();
    vi.restoreAllMocks();
    wolf.stop(at(0), state.aid);
    return passed;
  };
  const choose = async () => {
    for (const seat of [0, 1, 2]) wolfActs.kill(wolf, at(seat), uid(6));
    wolfActs.guard(wolf, at(5), uid(5));
    wolfActs.see(wolf, at(3), uid(1));
    await until("nightAntidote");
    wolfActs.save(wolf, at(4), uid(6));
  };
  const usual = await nightWith(() => {});
  expect(await nightWith(choose)).toEqual(usual);
  expect(await nightWith(() => (state.dead = [3, 4, 5]))).toEqual(usual);
  expect(await nightWith(() => leavelMic(room, at(4)))).toEqual(usual);
});

test("an exiled hunter stays unknown unless he shoots", async () => {
  const { wolf, at, uid, begin, until } = party(2);
  const afterVoteOn = async (target: number) => {
    await begin();
    await until("daytimeDesc");
    for (let turn = 0; turn < 9; turn++) wolf.pass(at(wolf.state.current));
    await until("daytimeVote");
    for (const voter of [0, 1, 2, 3]) wolfActs.vote(wolf, at(voter), uid(target));
    const times = timesOf(wolf);
    await until("daytimePublishDead");
    expect(JSON.stringify(wolf.phaseMessage(accounts.create().uid))).not.toContain("gunList"); // watchers cannot shoot
    await until("night");
    const passed = times();
    vi.restoreAllMocks();
    wolf.stop(at(0), wolf.state.aid);
    return passed;
  };
  expect(await afterVoteOn(5)).toEqual(await afterVoteOn(8));
});

test("on the first morning simulated players do not agree with silent players, or mention a vote that never was", async () => {
  const { wolf, at, begin, until } = party();
  await begin(); // no wolf chooses a victim, so nobody dies
  await until("daytimeDesc");
  const speaker = wolf.state.current;
  const said = () => Array.from({ length: 20 }, () => speechesOf(wolf, speaker)).flat();
  const today = said().filter((line) => /昨天|想的一样|刚才停|话好少|有点虚/.test(line));
  expect(today).toEqual([]);
  submitRoomLine(wolf.room, at(speaker ? 0 : 1), "我怀疑9号");
  expect(said().join()).toContain(`我和${speaker ? 1 : 2}号想的一样`);
});

test("on a day players speak in turn, tied ones speak again, an exiled hunter shoots, and the last wolf's death ends the game", async () => {
  const { room, wolf, at, uid, begin, until, giveTo } = party(2);
  opMic(room, at(0), { op: "timer", position: 1, minutes: 5 }); // a manager's countdown gives nobody a turn to speak
  await begin(["wolf", "popular", "popular", "seer", "witch", "hunter", "popular", "wolf", "popular"]);
  const { state } = wolf;
  for (const seat of [0, 7]) wolfActs.kill(wolf, at(seat), uid(8));
  await until("daytimeLastWords");
  expect([state.dead, state.current]).toEqual([[8], 8]);
  const timed = () => stateFor(room, uid(1)).list.flatMap(({ counter, position }) => (counter ? position : []));
  expect(timed()).toEqual([8]);
  expect(voiceListenersOf(`${uid(0)}`, uid(8), 1)).toBe(true);
  wolf.pass(at(8));
  expect(timed()).toEqual([state.current]); // a player who passes early loses the rest of his time
  expect(() => submitRoomLine(wolf.room, at(8), "1号是狼")).toThrow("已出局");
  expect(giveTo(0, at(8))).toThrow("不能送礼物");
  expect(giveTo(0, at(3))).not.toThrow();
  leaveRoom(uid(8)); // the seat of a player who has left still shows his name
  expect(() => checkRevealsNoSecret(at(8), "1号是狼")).toThrow("暂时不能修改资料");
  expect(() => checkRevealsNoSecret(at(3), "1号是狼")).not.toThrow(); // by day a living player could also write this in the chat
  for (let turn = 0; turn < 8; turn++) wolf.pass(at(state.current));
  await until("daytimeVote");
  expect(() => wolfActs.vote(wolf, at(8), uid(0))).toThrow("你不能");
  expect(() => wolfActs.vote(wolf, at(0), uid(0))).toThrow("不能选择");
  const vote = (target: number, ...voters: number[]) => {
    for (const voter of voters) wolfActs.vote(wolf, at(voter), uid(target));
  };
  vote(5, 0, 7, 1);
  vote(0, 5, 3, 4);
  expect(() => vote(0, 5)).toThrow("已经选择过");
  await until("daytimePK");
  expect(state.equals).toEqual([5, 0]);
  await until("daytimeVote");
  expect(() => vote(7, 3)).toThrow("不能选择");
  vote(5, 0, 7, 1, 2);
  vote(0, 3, 4, 5, 6);
  await until("night"); // after a second tie nobody is voted out
  expect(state.dead).toEqual([8]);
  await until("daytimeDesc");
  wolf.explode(at(7));
  expect(state.dead).toEqual([8, 7]);
  await until("daytimeVote");
  vote(5, 0, 1, 2, 3, 4);
  await until("daytimePublishDead");
  expect(() => wolfActs.shoot(wolf, at(4), uid(0))).toThrow("不能开枪");
  wolfActs.shoot(wolf, at(5), uid(0));
  expect(() => wolfActs.shoot(wolf, at(5), uid(1))).toThrow("不能开枪");
  await until("gameEnd");
  expect(state.winner).toBe("good");
  expect([shownGameRecordOf(at(8), "wolf"), shownGameRecordOf(at(0), "wolf")]).toEqual([
    { total: 1, win: 0 },
    { total: 0, win: 0 },
  ]);
  await until("end");
  const guest = accounts.create();
  leaveRoom(uid(8));
  enterRoom(room, guest);
  joinMic(room, guest, 8);
  const dead = () => room.list.flatMap((seat) => (wolf.seat(seat, 0).wo_isDead ? seat.position : []));
  expect(dead()).toEqual([0, 5, 7]);
  await until("wait");
  expect(dead()).toEqual([]);
});

test("simulated players join a real user's game slowly, and make way for his friends", async () => {
  const [host, friend] = [accounts.create({ name: "房主" }), accounts.create({ name: "老友" })];
  const room = rooms.create(host, { type: "wolf" });
  const seats = () => room.list.filter(({ uid }) => uid).length;
  enterRoom(room, host);
  joinMic(room, host, 0);
  await runBotsFor(40_000);
  expect(seats()).toBeLessThan(6);
  await runBotsFor(200_000);
  expect(seats()).toBe(9);
  enterRoom(room, friend);
  await runBotsFor(3000);
  joinMic(room, friend, -1);
  const sentDown = room.list.find(({ uid }) => uid !== host.uid && uid !== friend.uid)?.uid ?? 0;
  leavelMic(room, host, sentDown);
  await runBotsFor(50_000);
  expect([seats(), room.list.some(({ uid }) => uid === sentDown)]).toEqual([8, false]);
  for (const { uid } of [host, friend]) leaveRoom(uid);
});

test("simulated players join a real one, and play by the rules to the end with a restart in each phase", async () => {
  const room = rooms.find(118800013);
  const me = accounts.create({ name: "新来的" });
  for (let second = 0; second < 6; second++) await runBotsFor(1000);
  enterRoom(room, me);
  joinMic(room, me, -1);
  const now = () => requireWolfGame(room).state;
  for (let second = 0; now().phase === "wait"; second++) {
    expect(second).toBeLessThan(60);
    await runBotsFor(1000);
  }
  const choices = () => [...now().votes, ...now().night.kills].map(String);
  let known = choices();
  let phase = "";
  const turns = new Map<string, number>();
  for (let second = 0; now().phase !== "end"; second++) {
    const { count, equals, current, players } = now();
    const turn = `${count} ${equals} ${current}`;
    if (now().phase === "daytimeDesc" && players[current] !== me.uid) turns.set(turn, (turns.get(turn) ?? 0) + 1);
    expect(second, now().phase).toBeLessThan(4000);
    if (phase !== now().phase) {
      phase = now().phase;
      room.table = structuredClone(now());
      resumeGame(room);
      expect(now().phase).toBe(phase);
    }
    const dead = now().dead.map(String);
    await runBotsFor(1000);
    const news = choices().filter((choice) => !known.includes(choice));
    const actors = news.join().split(",");
    expect(actors.filter((seat) => dead.includes(seat))).toEqual([]);
    known = choices();
    await pass(1000);
  }
  expect(now().winner).toBeTruthy();
  expect(Math.min(...turns.values())).toBeGreaterThan(2); // real users must have time to read each text
  leaveRoom(me.uid);
});
