import { truncateText } from "../../../../wire/truncateText";
import { type Account, isReal } from "../../../world/accounts";
import { now } from "../../../world/clock";
import { seededRandom } from "../../../world/seededRandom";
import { claimGameExplanation } from "../../room/claimGameExplanation";
import { askForNextGame } from "../../room/nextGame";
import { seatedCount } from "../../room/Room";
import { createHouseRooms, registerBotPlayers } from "../../room/registerBotPlayers";
import { sayAsBot } from "../../room/sayAsBot";
import { clueScore } from "./talk/clueScore";
import { beliefOf, likeliestUnder, type UndercoverKnowledge, underSuspicions } from "./talk/suspicions";
import { type Under, underTimes } from "./Under";
import { findWordPair } from "./words";

/** The number of players in a game with simulated ones. Small, so that a new user soon has his turn. */
const crowd = 6;
const luck = seededRandom("under");

createHouseRooms("under", "词在你手里，别说漏了。", [
  ["谁是卧底｜输了唱歌", 118700011, "阿狸不说谎", 2],
  ["今晚谁是卧底？新手也来", 118700029, "卧底收容所", 1],
]);

/** Help of simulated players for a new user in his turn. */
const hints = [
  "%1号到你啦，说一句跟词沾边的就行，别把词说出来，说完点过麦",
  "轮到%1号了，打字说也行，像什么、用来干嘛都可以，说完点过麦",
  "%1号别紧张，说一个大家都会点头的特点就好，然后点过麦",
];

/** Texts and turns of simulated players in each running game. */
const said = new WeakMap<Under, { aid: number; lines: Set<string>; turns: Set<string>; moment: string; since: number }>();

function memoryOf(game: Under) {
  const { aid } = game.state;
  const known = said.get(game);
  if (known?.aid === aid) return known;
  const fresh = { aid, lines: new Set<string>(), turns: new Set<string>(), moment: "", since: 0 };
  said.set(game, fresh);
  return fresh;
}

/** Doubts about a player (%1). Each quotes what he has really said (%2). */
const doubts = [
  "%1号说“%2”？我这个可不是这样",
  "等下，“%2”？%1号，你的词和我的对不上吧",
  "我有点怀疑%1号，“%2”听着怪怪的",
  "“%2”……%1号是不是拿错词了",
  "%1号这句“%2”有问题，大家品一品",
];
const teases = ["%1号说“%2”，这也太安全了吧？", "“%2”，%1号，这句放谁身上都行吧？"];
const farewells = ["再来一局！", "原来是你啊", "这把我差点就信了", "我就说嘛", "输的唱歌，别跑", "我演得还行吧"];
/** Short clues for players who have used all others. %1 is an expression that fits only one word. */
const brief = ["关键词，%1", "提示一下，%1", "%1，懂的都懂"];
const modest = ["我说过的就不重复了，信我", "差不多就是大家说的那样", "再说就要露馅了", "嗯……很常见的东西"];

/** Says one of these texts that is new in this game. Returns whether there was one. */
function say(game: Under, who: Account, list: readonly string[]) {
  const { lines } = memoryOf(game);
  const left = list.filter((line) => !lines.has(line));
  if (!left.length) return false;
  const line = luck.pickFrom(left);
  lines.add(line);
  game.takesLine(who, line);
  sayAsBot(game.room, who, line);
  return true;
}

function viewOf(game: Under, seat: number): UndercoverKnowledge {
  const { aid, heard, players, unders } = game.state;
  return { aid, heard, seat, hiding: unders.length, word: game.wordOf(players[seat] ?? 0, aid) };
}

/** Describes a word: the longer the game, the closer. An unsure player says what is true of both words. */
function describe(game: Under, who: Account) {
  const { word, isUnsure } = beliefOf(viewOf(game, game.seatOf(who.uid)));
  const found = findWordPair(word);
  if (!found) return;
  const { both, own, short } = found.topic;
  const isClose = !isUnsure && luck.next() < 0.5 + game.state.count * 0.15;
  const close = own[found.side];
  const lines = [...memoryOf(game).lines];
  const left = short[found.side].filter((sign) => !lines.some((line) => line.includes(sign)));
  const words = left.map((sign) => luck.pickFrom(brief).replace("%1", sign));
  for (const list of isClose ? [close, words, both] : [both, close, words]) if (say(game, who, list)) return;
  say(game, who, modest);
}

/** Lets a player doubt an odd clue, once in a round, or now and then tease about one that fits both words. */
function doubt(game: Under, who: Account, seat: number) {
  const { count, equals, heard } = game.state;
  const { turns } = memoryOf(game);
  const turn = `doubt ${count} ${equals}`;
  if (turns.has(turn)) return;
  const view = viewOf(game, seat);
  const others = game.living.filter((one) => one !== seat);
  const [suspect, weight] = likeliestUnder(view, others) ?? [-1, 0];
  const { word } = beliefOf(view);
  const clues = heard.filter(({ by, about }) => about < 0 && by !== seat && others.includes(by));
  const odd = weight >= 1 ? clues.findLast((clue) => clue.by === suspect && clueScore(clue.text, word) < 0) : undefined;
  const dull = luck.next() < 0.05 ? clues.findLast(({ text }) => !clueScore(text, word)) : undefined;
  const clue = odd ?? dull;
  if (!clue) return;
  turns.add(turn);
  const fill = (line: string) => line.replace("%1", `${clue.by + 1}`).replace("%2", () => truncateText(clue.text, 15, "…"));
  say(game, who, (odd ? doubts : teases).map(fill));
}

/** Whether the vote has been open for long enough to hear the last speaker, and doubts. */
const hasListened = ({ state }: Under) => !state.strict || state.until - now() < (underTimes.vote - 3) * 1000;

/** How long the running turn has lasted, in milliseconds. */
const turnAge = ({ state }: Under) => underTimes.desc * 1000 - (state.until - now());

/** Tells a new user what to do in his turn. Waits a while, because he may know it. */
function help(game: Under, who: Account) {
  const { players, current } = game.state;
  if (turnAge(game) > 6000 && claimGameExplanation("under", players[current] ?? 0))
    sayAsBot(game.room, who, luck.pickFrom(hints).replace("%1", `${current + 1}`));
}

/** Chooses the most suspicious player. Often spares real users: simulated players cannot hear clues that they speak aloud. */
function choose(game: Under, voter: number) {
  const { aid, count, equals, players } = game.state;
  const suspects = game.living.filter((position) => game.isCandidate(position) && position !== voter);
  const weights = underSuspicions(viewOf(game, voter), suspects);
  const weightOf = (seat: number) => weights.get(seat) ?? 0;
  const isMild = !count || seededRandom(`mild ${aid} ${count}`).next() < 0.5;
  const others = suspects.filter((seat) => !(isMild && isReal(players[seat] ?? 0) && weightOf(seat) < 1));
  const asked = others.length ? others : suspects;
  const maxWeight = Math.max(...asked.map(weightOf));
  const worst = asked.filter((seat) => weightOf(seat) === maxWeight);
  const common = seededRandom(`${aid} ${count} ${equals}`).pickFrom(worst);
  return luck.next() < 0.5 ? common : luck.pickFrom(worst);
}

/** Lets a player describe his word in his turn. In other turns he helps a new user, or doubts. */
function speakInTurn(game: Under, who: Account, seat: number) {
  if (seat !== game.state.current) {
    help(game, who);
    if (luck.next() < 0.05) doubt(game, who, seat);
  } else if (turnAge(game) > 2500 && luck.next() < 0.5) {
    describe(game, who);
    game.pass(who);
  }
}

/** Lets a player describe his word once in a round, at any time. The game's admin then opens the vote. */
function speakFreely(game: Under, who: Account) {
  const { count, equals } = game.state;
  const { turns } = memoryOf(game);
  const turn = `${count} ${equals} ${who.uid}`;
  if (!turns.has(turn)) {
    if (luck.next() > 0.15) return;
    turns.add(turn);
    describe(game, who);
  }
}

/** How long the running phase has lasted, in milliseconds. */
function ageOf(game: Under) {
  const { phase, count, equals } = game.state;
  const memory = memoryOf(game);
  const moment = `${phase} ${count} ${equals}`;
  if (memory.moment !== moment) Object.assign(memory, { moment, since: now() });
  return now() - memory.since;
}

/**
 * Lets a simulated admin open and close votes in the fun mode, even if he is out. Real users may speak aloud, so he
 * waits longer for those who write nothing.
 */
function lead(game: Under, who: Account) {
  const { phase, count, heard } = game.state;
  const age = ageOf(game);
  const hasSpoken = (seat: number) => heard.some(({ by, about, round }) => by === seat && about < 0 && round === count);
  if (phase === "desc" && age > (game.living.every(hasSpoken) ? 15_000 : 45_000)) game.openVote(who);
  if (phase === "vote" && age > (game.awaitsVotes ? 30_000 : 2000)) game.closeVote(who);
}

function play(game: Under, who: Account, seat: number) {
  const { phase, strict } = game.state;
  if (phase === "desc") (strict ? speakInTurn : speakFreely)(game, who, seat);
  if (phase === "vote" && game.mayVote(seat) && hasListened(game) && luck.next() < 0.4) game.vote(who, choose(game, seat));
  if (phase === "vote" && luck.next() < 0.1) doubt(game, who, seat);
  if (phase === "end" && luck.next() < 0.04) say(game, who, farewells);
}

registerBotPlayers<Under>("under", crowd, (game, who) => {
  const { room } = game;
  const { phase, players } = game.state;
  if (phase === "wait") {
    const isReady = room.list.some(({ uid }) => isReal(uid)) && (seatedCount(room) >= crowd || luck.next() < 0.2);
    if (game.isController(who.uid) && isReady && askForNextGame(room, who)) game.start(who);
    return;
  }
  const seat = players.indexOf(who.uid);
  if (game.admin === who.uid) lead(game, who);
  if (game.living.includes(seat)) play(game, who, seat);
});
