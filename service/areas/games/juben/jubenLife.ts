import { type Account, accounts, isReal } from "../../../world/accounts";
import { seededRandom } from "../../../world/seededRandom";
import { registerBotPlayers } from "../../room/registerBotPlayers";
import { rooms } from "../../room/rooms";
import type { Juben } from "./Juben";
import { hasFinishedTalking, talkInJuben } from "./jubenTalk";
import type { ScriptQuestion } from "./script";
import type { CastMember } from "./state";

const luck = seededRandom("juben");

/** The host of one more room for script games, because each game occupies its room for a long time. */
const host = accounts.create({ uid: 118700043, name: "灯塔守夜人", icon: "face/m118700043.webp", sex: 1, simulated: true });
rooms.create(host, {
  name: "等一个会数钟声的人｜六人推理",
  property: "game",
  type: "juben",
  background: "radio",
  description: "带上耳朵和眼睛，别剧透。",
});

const isAnyRealReady = ({ state: { parts } }: Juben) => parts.some(({ uid, isReady }) => isReady && isReal(uid));

/** Lets a simulated player take a role. Real users choose first. */
function takeRole(game: Juben, who: Account) {
  const { visitors } = game.room;
  const { parts } = game.state;
  const free = parts.flatMap(({ uid }, index) => (uid ? [] : index + 1));
  const undecided = [...visitors.keys()].some((uid) => isReal(uid) && !parts.some((part) => part.uid === uid));
  const haste = !undecided || free.length > 3 ? 0.25 : isAnyRealReady(game) ? 0.05 : 0;
  if (free.length && luck.next() < haste) game.take(who, luck.pickFrom(free));
}

/** Publishes a clue that the player has found, or searches for the next one. Returns whether he can find no more. */
function search(game: Juben, who: Account, haste: number) {
  const { role } = game.roleOf(who);
  const own = game.state.found.find(({ by, isPublic }) => by === role.id && !isPublic);
  if (own) {
    if (luck.next() < 0.5) game.clues.publish(who, own.clue);
    return false;
  }
  const places = game.script.scenes.filter(({ sid }) => game.clues.hiddenAt(sid).length);
  if (!game.clues.surplusOf(role.id, game.turn) || !places.length) return true;
  if (luck.next() < haste) game.clues.search(who, game.turn, luck.pickFrom(places).sid);
  return false;
}

/** The votes of a simulated player. He often follows a real one, and never accuses himself. */
function votesOf({ script: { questions }, state: { parts } }: Juben, roleId: number): CastMember["votes"] {
  const guess = ({ options, answer }: ScriptQuestion) => (luck.next() < 0.4 ? answer : luck.pickFrom(options).id);
  const votes = Object.fromEntries(questions.map((question) => [question.qid, [guess(question)]]));
  const [main] = questions as [ScriptQuestion];
  const heard = parts.flatMap(({ uid, votes }) => (isReal(uid) ? (votes[main.qid] ?? []) : []));
  const named = heard.length && luck.next() < 0.6 ? luck.pickFrom(heard) : guess(main);
  const himself = main.options[roleId - 1]?.id;
  const others = main.options.filter(({ id }) => id !== himself);
  return { ...votes, [main.qid]: [named === himself ? luck.pickFrom(others).id : named] };
}

function prepare(game: Juben, who: Account, part: CastMember | undefined) {
  if (!part) takeRole(game, who);
  else if (!part.isReady && luck.next() < 0.2) game.getReady(who, true);
}

registerBotPlayers<Juben>("juben", 6, (game, who) => {
  const { phase, parts } = game.state;
  const part = parts.find(({ uid }) => uid === who.uid);
  if (phase === "wait") return prepare(game, who, part);
  if (!game.isPlayed || phase === "voteResult" || !part) return;
  const isAwaited = !parts.some((one) => isReal(one.uid) && game.isHere(one.position) && !one.isDone);
  talkInJuben(game, part, isAwaited);
  if (part.isDone || !hasFinishedTalking(game, part)) return;
  if (game.turn && !search(game, who, isAwaited ? 0.3 : 0.02)) return;
  if (phase === "vote" && !isAwaited) return; // real players vote first
  if (luck.next() > (isAwaited ? 0.25 : 0.008)) return; // takes a while, as real players need time to read
  game.finish(who, phase, phase === "vote" ? votesOf(game, parts.indexOf(part) + 1) : {});
});
