/*
 * Lets simulated players guess prepared drawings and random scribbles in real rooms of the
 * service, without a browser or network. Each game is played on simulated time, which is moved on
 * second by second together with the players' own schedule. The games share that one clock, so
 * they run one after another. A last figure times the comparison of a finished drawing with the
 * words, outside of any game.
 */
import { performance } from "node:perf_hooks";
import { requireGuessGame } from "../service/areas/games/guess/Guess";
import drawn from "../service/areas/games/guess/look/drawn.txt?raw";
import { wordDistancesOf } from "../service/areas/games/guess/look/pickBotGuess";
import { parseSketchNotation, sketchBoard } from "../service/areas/games/guess/sketch";
import { guessWords } from "../service/areas/games/guess/words";
import "../service/areas/games/guess/guessLife";
import { drawInRoom } from "../service/areas/room/chat";
import { rooms } from "../service/areas/room/rooms";
import { joinMic } from "../service/areas/room/seats";
import { enterRoom } from "../service/areas/room/visits";
import { type Account, accounts } from "../service/world/accounts";
import { runBotsFor } from "../service/world/botSchedule";
import { shiftClock } from "../service/world/clock";
import { seededRandom } from "../service/world/seededRandom";
import type { Segment } from "../wire/trace/Trace";
import { TraceCodec } from "../wire/trace/TraceCodec";
import { type Figure, median } from "./figure";

const codec = new TraceCodec(2);
/**
 * A fixed seed, so that the scribbles are the same in every run.
 */
const luck = seededRandom("doodles");

interface Doodle {
  kind: string;
  word: string;
  segments: Segment[];
}

const drawings: Doodle[] = drawn
  .trim()
  .split("\n")
  .map((line) => {
    // A line holds the kind, the word and the strokes, separated by spaces; only the strokes may
    // contain spaces themselves.
    const [, kind = "", word = "", notes = ""] = /^(\S+) (\S+) (.+)$/.exec(line) ?? [];
    return { kind, word, segments: parseSketchNotation(notes, "hand") };
  });

/** Random lines all over the board, each with a word that has nothing to do with them. */
const scribbles: Doodle[] = Array.from({ length: 10 }, () => {
  // Only point 0 is marked as a start, so the 80 points belong to one segment, and a scribble is
  // sent whole in a single step.
  const points = Array.from({ length: 80 }, (_, at) => ({
    start: !at,
    x: luck.next() * sketchBoard.width,
    y: luck.next() * sketchBoard.height,
  }));
  return {
    kind: "scribble",
    word: luck.pickFrom(guessWords).word,
    segments: [{ op: "draw", strokeWidth: 4, color: 0xff242528, points }],
  };
});

/** Draws a doodle for five simulated players, stroke by stroke. Returns the share who guess it in time. */
async function show({ word, segments }: Doodle) {
  const host = accounts.create({ name: "画手" });
  const room = rooms.create(host, { type: "guess" });
  const guessers = Array.from({ length: 5 }, () => accounts.create({ name: "玩家", simulated: true }));
  for (const who of [host, ...guessers] as Account[]) {
    enterRoom(room, who);
    joinMic(room, who, -1);
  }
  const game = requireGuessGame(room);
  game.start(host);
  let strokes = 0;
  // Ends with the result, or after 200 simulated seconds if none comes.
  for (let second = 0; game.state.phase !== "result" && second < 200; second++) {
    const { phase, aid } = game.state;
    if (phase === "choose") {
      game.wordsFor(host, aid);
      game.choose(host, aid, game.state.offers[0] ?? 0);
      // The offers come from the game and rarely fit the doodle. One of them is chosen to get the
      // game going, and then its word is replaced by the one that is drawn.
      game.state.word = guessWords.find((other) => other.word === word)?.id ?? 0;
    }
    // Each simulated second sends the whole picture so far with one more segment: first 1, then 2,
    // then 3. When all are shown, nothing more is sent and the players go on guessing.
    if (phase === "drawing" && strokes < segments.length)
      drawInRoom(room, host, codec.encode({ size: sketchBoard, segments: segments.slice(0, ++strokes) }));
    await runBotsFor(1000);
    shiftClock(1000);
    // A short real pause, in which pending timers and callbacks can run.
    await new Promise((done) => setTimeout(done, 1));
  }
  rooms.all.delete(room.config.rid);
  // If three of the five are right, this is 0.6.
  return game.state.right.length / guessers.length;
}

async function share(doodles: readonly Doodle[]) {
  let sum = 0;
  for (const doodle of doodles) for (let round = 0; round < 4; round++) sum += await show(doodle);
  // Four rounds with a share of 0 to 1 each make 100 / 4 = 25 the factor for percent. Two doodles
  // whose eight shares add up to 6 give 25 * 6 / 2 = 75.
  return (25 * sum) / doodles.length;
}

/**
 * Times one comparison of the complete drawing; its result is not needed.
 */
const look = ({ segments }: Doodle) => {
  const begin = performance.now();
  wordDistancesOf(segments);
  return performance.now() - begin;
};

const kind = (name: string) => drawings.filter((one) => one.kind === name);

/** Simulated players should recognize what is drawn, and not guess a scribble because it has many lines. */
export default async (): Promise<Figure[]> => [
  { name: "who guesses a good drawing", value: await share(kind("good")), unit: "%", min: 70 },
  { name: "who guesses a simple one", value: await share(kind("simple")), unit: "%", min: 70 },
  { name: "who guesses a clumsy one", value: await share(kind("clumsy")), unit: "%", min: 60 },
  { name: "who guesses a scribble", value: await share(scribbles), unit: "%", limit: 5 },
  { name: "a look at a drawing, for all words", value: median(drawings.map(look)), unit: "ms", limit: 10 },
];
