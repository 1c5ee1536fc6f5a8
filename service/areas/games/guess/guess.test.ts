/*
 * Checks the drawing game mostly through the functions and requests that users reach it by:
 * entering, taking a seat, writing, drawing and editing names. A helper sets up a room with four
 * players and a listener and collects the frames sent to each of them, so the tests can prove what
 * was shown and what stayed secret. Time passes only as far as the tests move the clock, which
 * makes the phases end on demand. The last two tests check the built-in drawings, and let
 * simulated players finish a whole game.
 */
import { decode } from "@msgpack/msgpack";
import { expect, test } from "vitest";
import type { Segment } from "../../../../wire/trace/Trace";
import { TraceCodec } from "../../../../wire/trace/TraceCodec";
import { createTestClient } from "../../../server/testClient";
import { type Account, accounts } from "../../../world/accounts";
import { runBotsFor } from "../../../world/botSchedule";
import { shiftClock } from "../../../world/clock";
import { drawInRoom, submitRoomLine } from "../../room/chat";
import { shownGameRecordOf } from "../../room/gameRecords";
import { setUpOwnRoom } from "../../room/own";
import { rooms } from "../../room/rooms";
import { joinMic } from "../../room/seats";
import { enterRoom, leaveRoom } from "../../room/visits";
import { voiceListenersOf } from "../../room/voiceListenersOf";
import { requireGuessGame } from "./Guess";
import "../../profile/editApi";
import "../../profile/firstProfileApi";
import "../../room/ownApi";
import "./guessLife";
import { classifyGuess } from "./classifyGuess";
import { parseSketchNotation, sketchBoard } from "./sketch";
import { guessWords } from "./words";

/**
 * Moves the clock first, then waits a real millisecond, so that timers that have become due can
 * run before the test goes on.
 */
const pass = async (ms: number) => {
  shiftClock(ms);
  await new Promise((done) => setTimeout(done, 1));
};

/** Four players and a listener, and what their phones were sent. */
function party() {
  // The first person creates the room and takes seat 0, which makes him the host. The fifth never
  // takes a seat, and so remains a listener.
  const people = Array.from({ length: 5 }, (_, index) => accounts.create({ name: `画手${index + 1}` }));
  const room = rooms.create(people[0] as Account, { type: "guess" });
  const frames = people.map((who, position) => {
    const sent: Uint8Array[] = [];
    enterRoom(room, who, (frame) => sent.push(frame));
    if (position < 4) joinMic(room, who, position);
    return sent;
  });
  // `splice(0)` empties the lists, so each call returns only what has arrived since the call
  // before.
  const texts = () => frames.map((sent) => JSON.stringify(sent.splice(0).map((frame) => decode(frame))));
  return { room, people: people as [Account, Account, Account, Account, Account], game: requireGuessGame(room), texts };
}

// The word is "鲸鱼" in each case. Two drawable words are refused even if neither is right, nine
// characters are too long for a guess, and a line of mere punctuation has no text left after
// normalizing.
test.each([
  ["鲸鱼", "word"],
  [" 是 鲸，鱼 吧！", "word"],
  ["我觉得怎么看都应该是一头鲸鱼", "word"],
  ["鲸鱼、大象", "many"],
  ["兔子大象", "many"],
  ["大象", "guess"],
  ["这是土豆吧哈哈哈哈", "talk"],
  ["？？", "talk"],
])("readLine classifies %s as %s", (line, kind) => {
  expect(classifyGuess(line, "鲸鱼")).toBe(kind);
});

test("in a turn only the drawer knows the word and draws, a right guess is sent to nobody, and all see the result", async () => {
  const { room, people, game, texts } = party();
  const [host, second, third, fourth, listener] = people;
  expect(() => game.start(second)).toThrow("1号麦");
  game.start(host);
  // Slightly longer than the three seconds of the ready phase, so the first turn has begun.
  await pass(3100);
  const { aid, current } = game.state;
  expect(current).toBe(0);
  expect(() => game.wordsFor(second, aid)).toThrow("还没轮到你");
  const [first, again] = [game.wordsFor(host, aid), game.wordsFor(host, aid)] as { id: number }[][];
  // Two requests with four words each give eight different ids, so the second offer repeats
  // nothing from the first.
  expect(new Set([...(first ?? []), ...(again ?? [])].map(({ id }) => id)).size).toBe(8);
  // The first offer is no longer valid, because the second request has replaced it.
  expect(() => game.choose(host, aid, first?.[0]?.id ?? 0)).toThrow("给出的词");
  game.choose(host, aid, again?.[0]?.id ?? 0);
  expect(game.wordsFor(host, aid)).toEqual({ word: game.word });
  const drawn = (strokes: Segment[]) => new TraceCodec(2).encode({ size: sketchBoard, segments: strokes });
  const [forged, whole] = [
    drawn(parseSketchNotation("Ok 20 20 9", "forged")),
    drawn(parseSketchNotation("Ok 50 44 20 19", "whole")),
  ];
  // The drawing of a player who is not the drawer raises no error, but it must not appear in any
  // of the frames checked below.
  drawInRoom(room, second, forged);
  drawInRoom(room, host, whole);
  // Every dot is a stroke of its own, which takes far more time by hand than has passed since the
  // drawing began.
  const dots = Array.from({ length: 9000 }, (_, at) => ({ start: true, x: at % 358, y: at % 276 }));
  for (const image of ["none", drawn([{ op: "draw", strokeWidth: 18, color: 0, points: dots }])])
    expect(() => drawInRoom(room, host, image)).toThrow("太复杂");
  expect(() => submitRoomLine(room, host, `我画的是${game.word}`)).toThrow("不能发言");
  // The drawer is not heard by the others, as he could say the word, while a guesser is.
  expect([host, second].map(({ uid }) => voiceListenersOf(`${room.config.rid}`, uid, 1))).toEqual([false, true]);
  expect(() => submitRoomLine(room, listener, game.word)).toThrow("不能把答案");
  for (const who of [second, listener]) {
    const others = guessWords.filter(({ word }) => word !== game.word).map(({ word }) => word);
    // The lists with and without the right word get the same refusal, so that it reveals nothing
    // about the word.
    for (const list of [others, [...others, game.word]])
      expect(() => submitRoomLine(room, who, list.join())).toThrow("一次只猜一个词哦");
  }
  // A wrong guess of nine characters. The seat shows the first eight, an emoji counting as one, so
  // five of the six remain.
  submitRoomLine(room, second, "差一点😂😂😂😂😂😂");
  submitRoomLine(room, second, game.word);
  // Having guessed the word, he is now one of those who could give it away.
  expect(() => submitRoomLine(room, second, game.word)).toThrow("不能把答案");
  submitRoomLine(room, third, game.word);
  for (const told of texts()) {
    expect(told).not.toContain(game.word);
    expect(told).not.toContain(forged);
    // Looks at what was sent after the drawing: first the shortened guess, then the points that
    // take its place after the right one.
    expect(told.split(whole)[1]).toMatch(/差一点😂{5}".*\+3/u);
  }
  const late: Uint8Array[] = [];
  enterRoom(room, accounts.create(), (frame) => late.push(frame));
  // The drawing is part of the configuration only on entry, so a latecomer sees at once what has
  // been drawn.
  expect(JSON.stringify(late.map((frame) => decode(frame)))).toContain(`"gu_image":"${whole}"`);
  submitRoomLine(room, fourth, game.word);
  // The fourth player was the last one still guessing, so the phase closes after two seconds
  // instead of running its full time.
  await pass(2100);
  // The guessers get 3, 2 and 1 in the order of their guesses, and the drawer on seat 0 gets one
  // for each of the three.
  expect(game.state).toMatchObject({ phase: "result", scores: [3, 3, 2, 1] });
  for (const told of texts()) expect(told).toContain(`"word":"${game.word}"`);
  expect(() => game.like(host)).toThrow("自己");
  expect(() => game.like(accounts.create({ name: "路人" }))).toThrow("现在不能点赞"); // the user is not in the room
  game.like(listener);
  game.like(listener);
  expect(game.state.likes[0]).toBe(2); // each tap counts
  // Returns without an error in the result phase, and the finished drawing stays as it was.
  drawInRoom(room, host, "too late");
  expect(game.state.image).toBe(whole);
});

test("players are told why their game is over when the type of the room changes", async () => {
  const { room, people, game, texts } = party();
  const [host] = people;
  game.start(host);
  // Throws away the frames of entering and starting, so that only those of the change of type are
  // counted.
  texts();
  setUpOwnRoom(room, host, { type: "game" });
  for (const told of texts()) expect(told.split("本局不计分")).toHaveLength(3); // the text is sent twice: at once, and in the chat
  // No game is running now, so a second change has nothing to explain.
  setUpOwnRoom(room, host, { type: "music" });
  expect(texts().join()).not.toContain("本局不计分");
});

test("players who know the word cannot reveal it in messages or names, and the drawer cannot write", async () => {
  const { room, people, game } = party();
  const [host, second] = people;
  game.start(host);
  await pass(3100);
  const offers = game.wordsFor(host, game.state.aid) as { id: number; word: string }[];
  // Puts a character between those of the word, so "鲸鱼" becomes "鲸的鱼". It is a function because
  // the word is not known until the choice below.
  const spelled = () => [...game.word].join("的");
  // Before the choice each offered word counts as secret, but only for the drawer. The other
  // player cannot know it, and a refusal would give it away to him.
  expect([host, second].map((who) => game.tells(who, `我是${offers[1]?.word}`))).toEqual([true, false]);
  expect(() => submitRoomLine(room, host, "等我想想")).toThrow("不能发言");
  game.choose(host, game.state.aid, offers[0]?.id ?? 0);
  const ask = createTestClient(accounts.login(host, "his phone"));
  const edit = (path: string, form: Record<string, string>) => ask(path, new URLSearchParams(form));
  expect((await edit("account/edit", { key: "name", value: game.word })).msg).toBe("不能把答案说出来哦");
  const profile = { name: game.word, sex: "1", birthday: "2000-01-01", icon: host.icon };
  expect((await edit("account/profile", profile)).msg).toBe("不能把答案说出来哦");
  // The drawer is also the owner of the room, so he could show the word in its name.
  expect((await edit("room/create", { rid: `${room.config.rid}`, name: game.word })).msg).toBe("不能把答案说出来哦");
  expect(() => submitRoomLine(room, host, spelled())).toThrow("不能发言");
  submitRoomLine(room, host, "哈哈大笑", { emote: "smill_new" });
  // From here on the second player knows the word, and the same rules apply to him.
  submitRoomLine(room, second, game.word);
  expect(() => submitRoomLine(room, second, spelled())).toThrow("答案");
  leaveRoom(second.uid); // the seat of a player who has left still shows his name
  expect(
    (
      await createTestClient(accounts.login(second, "his phone"))(
        "account/edit",
        new URLSearchParams({ key: "name", value: spelled() }),
      )
    ).msg,
  ).toBe("不能把答案说出来哦");
});

test("each player draws once, silent and absent ones delay nobody, and the result is counted", async () => {
  const { room, people, game } = party();
  const [host, second, third] = people;
  game.start(host);
  await pass(3100);
  const drawers = new Set<number>();
  // Leaves before his turn, so seat 2 has to be passed over.
  leaveRoom(third.uid);
  while (game.state.phase !== "end") {
    drawers.add(game.state.current);
    // Longer than the longest phase, the 75 seconds of drawing, so no phase outlasts one step.
    // Nobody chooses or draws, and the game must go on by itself.
    await pass(76_000);
  }
  expect([...drawers]).toEqual([0, 1, 3]);
  expect(shownGameRecordOf(second, "guess")).toEqual({ total: 1, thumbs_up: 0, score: 0 });
  // The player who left is still ranked. All scores and likes are equal, so the order of the seats
  // decides and the host comes first.
  expect(game.phaseMessage()).toMatchObject({ op: "game.guess.end", data: [{ origin: host.uid }, {}, {}, {}] });
  expect(room.lines.at(-1)?.content).toContain(`第1名「${host.name}」0分`); // players who missed the end read the result here
  // The ranking stays for twelve seconds, then the state is cleared and a new game can start.
  await pass(12_100);
  expect(game.state).toMatchObject({ phase: "wait", players: [] });
});

test("simulated people can draw a hundred words, within the board and in drawings of moderate size", () => {
  expect(new Set(guessWords.map(({ word }) => word)).size).toBeGreaterThanOrEqual(100);
  const codec = new TraceCodec(2);
  for (const { word, drawing } of guessWords) {
    const segments = parseSketchNotation(drawing, word);
    expect(segments.length, word).toBeGreaterThan(3);
    const text = codec.encode({ size: sketchBoard, segments });
    expect(text.length, word).toBeLessThan(5000);
    const points = codec.decode(text)?.segments?.flatMap(({ points }) => points) ?? [];
    // Collects the points themselves instead of counting them, so that a failure shows which ones
    // lie outside the board.
    const beside = points.filter(({ x, y }) => x > sketchBoard.width || y > sketchBoard.height);
    expect(beside, word).toEqual([]);
  }
});

test("simulated players draw and guess with a real one, and play to the end", async () => {
  const room = rooms.find(118700037);
  const me = accounts.create({ name: "新来的" });
  const phases = new Set<string>();
  const game = requireGuessGame(room);
  // The simulated people get six rounds of one second before the real user enters.
  for (let second = 0; second < 6; second++) await runBotsFor(1000);
  const sent: Uint8Array[] = [];
  enterRoom(room, me, (frame) => sent.push(frame));
  joinMic(room, me, -1);
  let right = 0;
  // Plays until the ranking has been seen. The limit of 900 rounds makes a game that hangs fail
  // instead of running forever.
  for (let turn = 0; !phases.has("end"); turn++) {
    await runBotsFor(1000);
    await pass(1000);
    phases.add(game.state.phase);
    // The list is emptied at each turn, so the highest length has to be noted along the way.
    right = Math.max(right, game.state.right.length);
    expect(turn).toBeLessThan(900);
  }
  expect(right).toBeGreaterThan(0);
  // Leaves out lines with a type, such as notices of the game, and those under six characters,
  // which may well repeat. The longer remarks must all differ.
  const remarks = room.lines.flatMap(({ content, extra }) => ("type" in extra || content.length < 6 ? [] : content));
  expect(new Set(remarks).size).toBe(remarks.length);
  const texts = sent.map((frame) => JSON.stringify(decode(frame)));
  expect(texts.filter((text) => text.includes('"subType":"image"')).length).toBeGreaterThan(20);
  leaveRoom(me.uid);
});
