import { type Account, accounts } from "../../../world/accounts";
import { chance } from "../../../world/chance";
import { now } from "../../../world/clock";
import { players } from "../../room/players";
import { rooms } from "../../room/rooms";
import type { Juben } from "./Juben";
import type { Part } from "./state";

const luck = chance("juben");
/** So long a game waits for its last real player, in milliseconds. */
const patience = 5 * 60_000;

/** One room of the house more: a script takes its time. */
const host = accounts.create({ uid: 118700043, name: "灯塔守夜人", icon: "face/m118700043.webp", sex: 1, simulated: true });
rooms.create(host, {
  name: "等一个会数钟声的人｜六人推理",
  property: "game",
  type: "juben",
  background: "radio",
  description: "带上耳朵和眼睛，别剧透。",
});

const isReal = (uid: number) => accounts.get(uid)?.simulated === false;

/** Real people choose first. Whoever only looks on holds nobody up for long. */
function takeRole(game: Juben, who: Account) {
  const { visitors } = game.room;
  const { parts } = game.game;
  const free = parts.flatMap(({ uid }, index) => (uid ? [] : index + 1));
  const undecided = [...visitors.keys()].some((uid) => isReal(uid) && !parts.some((part) => part.uid === uid));
  const haste = !undecided || free.length > 3 ? 0.25 : parts.some(({ uid, isReady }) => isReady && isReal(uid)) ? 0.01 : 0;
  if (free.length && luck.next() < haste) game.take(who, luck.of(free));
}

/** Searches where there is still something, and shows it to all. Gives whether he is done. */
function search(game: Juben, who: Account, haste: number) {
  const { role } = game.roleOf(who);
  const own = game.game.found.find(({ by, isPublic }) => by === role.id && !isPublic);
  if (own) {
    if (luck.next() < 0.3) game.publish(who, own.clue);
    return false;
  }
  const places = game.script.scenes.filter(({ sid }) => game.hiddenAt(sid).length);
  if (!game.surplusOf(role.id, game.turn) || !places.length) return true;
  if (luck.next() < haste) game.search(who, game.turn, luck.of(places).sid);
  return false;
}

/** Whoever has argued well is followed by many. */
function votesOf({ script, game: { parts } }: Juben, own: number): Part["votes"] {
  const heard = parts.flatMap(({ uid, votes }) => (isReal(uid) && votes[1]?.length ? [votes[1]] : []));
  const judge = ({ options, answer }: (typeof script.questions)[number]) =>
    luck.next() < 0.4 ? answer : luck.of(options.filter((_, index) => index + 1 !== own)).id;
  const votes = Object.fromEntries(script.questions.map((question) => [question.qid, [judge(question)]]));
  const [main] = script.questions;
  if (!main) return votes;
  const followed = heard.length && luck.next() < 0.6 ? luck.of(heard) : (votes[main.qid] ?? []);
  const others = main.options.filter((_, index) => index + 1 !== own && index + 1 !== script.culprit);
  const isOwn = followed.includes(main.options[own - 1]?.id ?? 0) || (own === script.culprit && followed.includes(main.answer));
  return { ...votes, [main.qid]: isOwn ? [luck.of(others).id] : followed }; // nobody accuses himself
}

players<Juben>("juben", 6, (game, who) => {
  const { phase, parts, lonelySince } = game.game;
  const part = parts.find(({ uid }) => uid === who.uid);
  if (phase === "wait") {
    if (!part) takeRole(game, who);
    else if (!part.isReady && luck.next() < 0.2) game.getReady(who, true);
    return;
  }
  if (!game.isPlayed) {
    if (now() > lonelySince + patience) game.beginAnew();
    return;
  }
  if (phase === "voteResult" || !part || part.isDone) return;
  const isAwaited = !parts.some((one) => isReal(one.uid) && game.isHere(one) && !one.isDone);
  if (game.turn && !search(game, who, isAwaited ? 0.3 : 0.02)) return;
  if (phase === "vote" && !isAwaited) return; // they listen first
  if (luck.next() < (isAwaited ? 0.25 : 0.03))
    game.finish(who, phase, phase === "vote" ? votesOf(game, parts.indexOf(part) + 1) : {});
});
