import { type Account, isReal, isSimulated } from "../../../world/accounts";
import { chance } from "../../../world/chance";
import { now } from "../../../world/clock";
import { needsLesson } from "../../room/lessons";
import { openHouses, players } from "../../room/players";
import { seated } from "../../room/Room";
import { speak } from "../../room/speak";
import { times, type Under } from "./Under";
import { topicOf } from "./words";

/** So many play: a newcomer's turn comes soon. */
const crowd = 6;
const luck = chance("under");

openHouses("under", "词在你手里，别说漏了。", [
  ["谁是卧底｜输了唱歌", 118700011, "阿狸不说谎", 2],
  ["今晚谁是卧底？新手也来", 118700029, "卧底收容所", 1],
]);

/** Somebody new learns from the others what to do. */
const hints = [
  "%1号到你啦，说一句跟词沾边的就行，别把词说出来，说完点过麦",
  "轮到%1号了，打字说也行，像什么、用来干嘛都可以，说完点过麦",
  "%1号别紧张，说一个大家都会点头的特点就好，然后点过麦",
];

/** What was said of the running game's words, by the room's game. */
const said = new WeakMap<Under, { aid: number; lines: Set<string>; turns: Set<string> }>();

function memoryOf(game: Under) {
  const { aid } = game.state;
  const known = said.get(game);
  if (known?.aid === aid) return known;
  const fresh = { aid, lines: new Set<string>(), turns: new Set<string>() };
  said.set(game, fresh);
  return fresh;
}

const farewells = ["再来一局！", "原来是你啊", "这把我差点就信了", "我就说嘛", "输的唱歌，别跑", "我演得还行吧"];
const modest = ["我说过的就不重复了，信我", "差不多就是大家说的那样", "再说就要露馅了", "嗯……很常见的东西"];

/** One of these that nobody has said in this game. */
function say(game: Under, who: Account, list: readonly string[], number = 0) {
  const { lines } = memoryOf(game);
  const left = list.filter((line) => !lines.has(line));
  if (!left.length) return false;
  const line = luck.of(left);
  lines.add(line);
  speak(game.room, who, line.replace("%1", `${number}`));
  return true;
}

/** The longer the game, the closer to the word. */
function describe(game: Under, who: Account) {
  const { aid, count } = game.state;
  const { both = [], own = [] } = topicOf(game.wordOf(who.uid, aid)) ?? {};
  const isClose = luck.next() < 0.3 + count * 0.2;
  for (const list of isClose ? [own, both, modest] : [both, own, modest]) if (say(game, who, list)) return;
}

/** Wonders about somebody who has spoken. */
function doubt(game: Under, who: Account) {
  const { aid, players, next, current } = game.state;
  const others = game.living.filter((seat) => players[seat] !== who.uid && seat !== current && !next.includes(seat));
  if (others.length) say(game, who, topicOf(game.wordOf(who.uid, aid))?.doubts ?? [], luck.of(others) + 1);
}

/** How long the running turn has lasted, in milliseconds. */
const turnAge = ({ state }: Under) => times.desc * 1000 - (state.until - now());

/** Not at once: he may know what to do. */
function help(game: Under, who: Account) {
  const { players, current } = game.state;
  if (turnAge(game) > 6000 && needsLesson("under", players[current] ?? 0)) say(game, who, hints, current + 1);
}

/** Many follow the same suspicion, so that votes decide something. Nobody real is to sit out his first minutes by it. */
function choose(game: Under, voter: number) {
  const { aid, count, equals, players } = game.state;
  const suspects = game.living.filter((position) => game.isCandidate(position) && position !== voter);
  const others = count ? [] : suspects.filter((position) => isSimulated(players[position] ?? 0));
  const common = chance(`${aid} ${count} ${equals}`).of(others.length ? others : suspects);
  return luck.next() < 0.5 ? common : luck.of(suspects);
}

/** One after the other. Whoever is not asked helps a newcomer, or wonders. */
function speakInTurn(game: Under, who: Account, seat: number) {
  if (seat !== game.state.current) {
    help(game, who);
    if (luck.next() < 0.03) doubt(game, who);
  } else if (turnAge(game) > 2500 && luck.next() < 0.5) {
    describe(game, who);
    game.pass(who);
  }
}

/** Once in a round, whenever he likes. Then whoever leads the game has all of them vote. */
function speakFreely(game: Under, who: Account) {
  const { count, equals } = game.state;
  const { turns } = memoryOf(game);
  const turn = `${count} ${equals} ${who.uid}`;
  if (!turns.has(turn)) {
    if (luck.next() > 0.15) return;
    turns.add(turn);
    describe(game, who);
  } else if (game.admin === who.uid && luck.next() < 0.04) game.openVote(who);
}

players<Under>("under", crowd, (game, who) => {
  const { room } = game;
  const { phase, strict, players } = game.state;
  if (phase === "wait") {
    const isReady = room.list.some(({ uid }) => isReal(uid)) && (seated(room) >= crowd || luck.next() < 0.2);
    if (game.isController(who.uid) && isReady) game.start(who);
    return;
  }
  const seat = players.indexOf(who.uid);
  if (!game.living.includes(seat)) return;
  if (phase === "desc") (strict ? speakInTurn : speakFreely)(game, who, seat);
  if (phase === "vote" && game.mayVote(seat) && luck.next() < 0.35) game.vote(who, choose(game, seat));
  if (phase === "vote" && game.admin === who.uid && luck.next() < 0.06) game.closeVote(who);
  if (phase === "result" && luck.next() < 0.05) doubt(game, who);
  if (phase === "end" && luck.next() < 0.04) say(game, who, farewells);
});
