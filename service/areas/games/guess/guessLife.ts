import type { Segment } from "../../../../wire/trace/Trace";
import { TraceCodec } from "../../../../wire/trace/TraceCodec";
import { type Account, isReal } from "../../../world/accounts";
import { now } from "../../../world/clock";
import { seededRandom } from "../../../world/seededRandom";
import { drawInRoom } from "../../room/chat";
import { claimGameExplanation } from "../../room/claimGameExplanation";
import { askForNextGame } from "../../room/nextGame";
import { seatedCount } from "../../room/Room";
import { createHouseRooms, registerBotPlayers } from "../../room/registerBotPlayers";
import { sayAsBot } from "../../room/sayAsBot";
import { type Guess, guessTimes } from "./Guess";
import { pickBotGuess, wordDistancesOf } from "./look/pickBotGuess";
import { parseSketchNotation, sketchBoard } from "./sketch";
import { type DrawingWord, drawingWordById, guessWords } from "./words";

/** The number of players in a game with simulated ones. Small, so that a new user soon has his turn. */
const crowd = 6;
const luck = seededRandom("guess");
const codec = new TraceCodec(2);

createHouseRooms("guess", "会画的、不会画的，都来。", [
  ["灵魂画手集合｜随便猜", 118700037, "毕加索本索", 1],
  ["你画我猜｜画得丑的优先", 118700053, "蜡笔没有新", 2],
]);

const lost = [
  "这画的啥哈哈哈哈",
  "别急，让人家画完",
  "灵魂画手实锤了",
  "我好像知道了",
  "给点提示呀",
  "越看越像我家楼下那个",
  "救命，完全看不懂",
];
const blank = ["怎么还不动笔呀", "是不是在构思大作", "等一个开头"];
/** Help of simulated players for a new user who does not guess. */
const hints = ["%1号，猜到是什么就打字发出来，猜错也不要紧", "%1号也来猜呀，把答案直接打在聊天里就行"];
const thanks = ["谢谢大家捧场 😊", "嘿嘿，被夸了 😊", "练过的，练过的", "这就去开画展"];
const farewells = ["再来一局！", "下把我一定猜得快", "画画的都是人才", "笑死，截图了", "我申请再画一次"];

/** The drawing of a simulated player, the same after a restart, and how many strokes are shown. */
const sheets = new WeakMap<Guess, { word: number; strokes: Segment[]; shown: number }>();

function drawOn(game: Guess, who: Account) {
  const { word, aid } = game.state;
  const known = sheets.get(game);
  const sheet =
    known?.word === word
      ? known
      : { word, strokes: parseSketchNotation(drawingWordById(word)?.drawing ?? "", `${aid} ${word}`), shown: 0 };
  sheets.set(game, sheet);
  const due = Math.ceil(((game.spent - 2) / (guessTimes.drawing * 0.55)) * sheet.strokes.length);
  const shown = Math.min(sheet.strokes.length, Math.max(due, sheet.shown));
  if (shown <= sheet.shown) return;
  sheet.shown = shown;
  drawInRoom(game.room, who, codec.encode({ size: sketchBoard, segments: sheet.strokes.slice(0, shown) }));
}

/** Texts that simulated players have said in the running game. */
const said = new WeakMap<Guess, { aid: number; lines: Set<string> }>();

function saidIn(game: Guess) {
  const { aid } = game.state;
  const known = said.get(game);
  const memory = known?.aid === aid ? known : { aid, lines: new Set<string>() };
  said.set(game, memory);
  return memory.lines;
}

function say(game: Guess, who: Account, line: string) {
  if (!game.takesLine(who, line)) sayAsBot(game.room, who, line);
}

/** Makes a remark that is new in this game. Each player makes at most one in a turn. */
function remark(game: Guess, who: Account, lines: readonly string[]) {
  const known = saidIn(game);
  const turn = `${game.state.count} ${game.state.phase} ${who.uid}`;
  const unsaid = lines.filter((line) => !known.has(line));
  if (known.has(turn) || !unsaid.length) return;
  const line = luck.pickFrom(unsaid);
  known.add(turn).add(line);
  say(game, who, line);
}

/** Tells a new user how to guess. Waits a while because he may know it, and until there is a drawing. */
function help(game: Guess, who: Account) {
  const { players, current, guesses, right, until, image } = game.state;
  if (!image || until - now() > (guessTimes.drawing - 15) * 1000) return;
  const silent = players.findIndex(
    (uid, seat) => uid > 0 && seat !== current && !guesses[seat] && !right.includes(seat) && claimGameExplanation("guess", uid),
  );
  if (silent >= 0) sayAsBot(game.room, who, luck.pickFrom(hints).replace("%1", `${silent + 1}`));
}

/** How unlike the drawing is to each word. Computed again at most every two seconds, and only if the drawing has changed. */
const looks = new WeakMap<Guess, { turn: string; image: string; at: number; seen: Map<DrawingWord, number> }>();

/** The segments of a drawing. An invalid one counts as an empty board. */
function segmentsOf(image: string): Segment[] {
  try {
    return codec.decode(image)?.segments ?? [];
  } catch {
    return [];
  }
}

function look(game: Guess) {
  const { aid, count, image, word } = game.state;
  const turn = `${aid} ${count}`;
  const known = looks.get(game);
  if (known?.turn === turn && (known.image === image || now() - known.at < 2000)) return known.seen;
  const likely = guessWords.filter((other) => other.word.length === game.word.length);
  const seen = wordDistancesOf(segmentsOf(image), likely);
  const sheet = sheets.get(game);
  const right = drawingWordById(word);
  // Makes drawings by simulated players harder to recognize at first, or else other simulated players would always be the
  // quickest.
  if (sheet?.word === word && right) seen.set(right, 0.13 + 0.25 * (1 - sheet.shown / sheet.strokes.length));
  looks.set(game, { turn, image, at: now(), seen });
  return seen;
}

/** The `wordDistancesOf` below which a drawing is easy to recognize, so that simulated players guess more often. */
const plain = 0.15;

/** Lets a simulated player guess what the drawing looks like, if it looks like anything. */
function guess(game: Guess, who: Account) {
  const { image, word, isHinted, count } = game.state;
  const whim = luck.next();
  if (!image) return whim < 0.01 && remark(game, who, blank);
  const right = drawingWordById(word);
  const likely = new Map([...look(game)].filter(([{ kind }]) => !isHinted || kind === right?.kind));
  const isPlain = Math.min(...likely.values()) < plain;
  if (whim > (isPlain ? 0.055 : 0.035)) return !isPlain && whim > 0.99 && remark(game, who, lost);
  const idea = pickBotGuess(likely, luck.next());
  if (idea === right) return game.takesLine(who, game.word);
  const guessed = `${count} ${idea?.word}`; // a word may be guessed again in another turn
  if (!idea || saidIn(game).has(guessed)) return;
  saidIn(game).add(guessed);
  say(game, who, idea.word);
}

/** Lets a simulated player choose a word and draw it. */
function perform(game: Guess, who: Account) {
  const { phase, current, aid, likes } = game.state;
  if (phase === "choose" && luck.next() < 0.3) game.choose(who, aid, luck.pickFrom(offersFor(game, who)));
  if (phase === "drawing") drawOn(game, who);
  if (phase === "result" && (likes[current] ?? 0) > 0 && luck.next() < 0.15) remark(game, who, thanks);
}

function offersFor(game: Guess, who: Account) {
  const offers = game.wordsFor(who, game.state.aid);
  return Array.isArray(offers) ? offers.map(({ id }) => id) : [];
}

/** Lets a simulated player guess, help and like while another one draws. */
function watch(game: Guess, who: Account, seat: number) {
  const { phase, right, fans, image } = game.state;
  if (phase === "drawing") {
    help(game, who);
    if (!right.includes(seat)) guess(game, who);
  }
  if (phase === "result" && image && !fans.includes(who.uid) && luck.next() < 0.06) game.like(who);
}

registerBotPlayers<Guess>("guess", crowd, (game, who) => {
  const { room } = game;
  const { phase, players, current } = game.state;
  if (phase === "wait") {
    const isReady = room.list.some(({ uid }) => isReal(uid)) && (seatedCount(room) >= crowd || luck.next() < 0.2);
    if (game.isHost(who) && isReady && askForNextGame(room, who)) game.start(who);
    return;
  }
  if (phase === "end" && luck.next() < 0.04) remark(game, who, farewells);
  const seat = players.indexOf(who.uid);
  if (seat < 0) return;
  if (seat === current) perform(game, who);
  else watch(game, who, seat);
});
