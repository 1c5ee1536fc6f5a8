import { type Account, isReal } from "../../../world/accounts";
import { now } from "../../../world/clock";
import { seededRandom } from "../../../world/seededRandom";
import { claimGameExplanation } from "../../room/claimGameExplanation";
import { askForNextGame } from "../../room/nextGame";
import { createHouseRooms, registerBotPlayers } from "../../room/registerBotPlayers";
import { sayAsBot } from "../../room/sayAsBot";
import { targetsByRole } from "./phaseMessageFor";
import { pretendedKnowledge, speechesOf, suspectOf } from "./talk/speech";
import { credibleSeers, likeliestWolves, wolfSuspicions } from "./talk/suspicions";
import { wolfKnowledgeOf } from "./talk/wolfKnowledgeOf";
import type { Wolf } from "./Wolf";
import { wolfActs } from "./wolfActs";
import { wolfTimes } from "./wolfTimes";

const luck = seededRandom("wolf");

createHouseRooms("wolf", "天黑闭眼，天亮说话，票投给狼。", [
  ["九人标准局｜新手友好", 118800013, "月亮打烊了", 2],
  ["天黑请闭眼，嘴甜的先活", 118800029, "村口老槐树", 1],
]);

/**
 * For each game: the last turn in which a simulated player wrote, until when the others read his text, and all texts so far.
 */
const spoken = new WeakMap<Wolf, { aid: number; turn: string; until: number; lines: Set<string> }>();
/** How long players take to read a text while they also watch the others, in milliseconds. */
const readingTime = (text: string) => 2000 + text.length * 200;
const farewells = ["再来一局！", "我就说是他吧", "狼人演得真好", "这把差一点", "预言家辛苦了", "下把换我来当狼"];

function wait(wolf: Wolf, who: Account) {
  if (!wolf.isHost(who) || !wolf.room.list.some(({ uid }) => isReal(uid)) || luck.next() < 0.8) return; // pause between two games
  if (!askForNextGame(wolf.room, who)) return;
  if (!wolf.state.mode) wolf.setMode(who, luck.int(1, 3));
  wolf.start(who);
}

/** Chooses a wolf's victim: that of a real wolf, else of the first who has chosen, else sometimes a seer. */
function hunt(wolf: Wolf, who: Account, seat: number) {
  const { night, players } = wolf.state;
  const own = night.kills.find(([by]) => by === seat)?.[1];
  const leader = night.kills.find(([by]) => isReal(players[by] ?? 0)) ?? night.kills.find(([by]) => by !== seat);
  if (own !== undefined && (!leader || own === leader[1] || luck.next() < 0.7)) return;
  const prey = targetsByRole.wolf(wolf);
  const seers = credibleSeers(pretendedKnowledge(wolf, seat)).filter((one) => prey.includes(one));
  const choice = leader?.[1] ?? (seers.length && luck.next() < 0.3 ? luck.pickFrom(seers) : luck.pickFrom(prey));
  wolfActs.kill(wolf, who, players[choice] ?? 0);
}

/** Protects a likely seer, but not always, because the wolves expect it. */
function guard(wolf: Wolf, who: Account, seat: number) {
  const wards = targetsByRole.guard(wolf);
  const seers = credibleSeers(wolfKnowledgeOf(wolf, seat)).filter((one) => wards.includes(one));
  wolfActs.guard(
    wolf,
    who,
    wolf.state.players[seers.length && luck.next() < 0.6 ? luck.pickFrom(seers) : luck.pickFrom(wards)] ?? 0,
  );
}

function see(wolf: Wolf, who: Account, seat: number) {
  const { seen, players } = wolf.state;
  const unseen = targetsByRole.seer(wolf).filter((one) => !Object.values(seen).includes(one));
  const suspect = suspectOf(wolfKnowledgeOf(wolf, seat), unseen);
  if (unseen.length) wolfActs.see(wolf, who, players[suspect ?? luck.pickFrom(unseen)] ?? 0);
}

function poison(wolf: Wolf, who: Account, seat: number) {
  const [worst] = likeliestWolves(wolfKnowledgeOf(wolf, seat), targetsByRole.witch(wolf));
  if (worst && worst[1] >= 2.5) wolfActs.poison(wolf, who, wolf.state.players[worst[0]] ?? 0);
}

/** Votes for the most suspicious player. Each judges a little differently, and wolves spare each other. */
function vote(wolf: Wolf, who: Account, seat: number) {
  const { roles, players, aid, count, equals } = wolf.state;
  const mood = seededRandom(`${aid} ${count} ${equals} ${seat}`);
  const voiceOf = (one: number) => seededRandom(`${aid} ${count} ${one}`).next();
  const weights = [...wolfSuspicions(pretendedKnowledge(wolf, seat), targetsByRole.voter(wolf, seat))].map(([one, weight]) => {
    const spares = roles[seat] === "wolf" && roles[one] === "wolf" && weight < 4 ? 4 : 0;
    return [one, weight - spares + voiceOf(one) * 0.8 + mood.next() * 0.5] as const;
  });
  const [worst] = weights.sort(([, one], [, other]) => other - one);
  if (worst && worst[1] > 0.3) wolfActs.vote(wolf, who, players[worst[0]] ?? 0);
}

/** Hints by simulated players for a new user in his turn, sent after 6 s if he has not finished. */
const hints = ["%1号到你啦，说说你怀疑谁，打字也行，说完点过麦", "轮到%1号了，觉得谁像狼就直说，说完点过麦"];

function help({ room, state }: Wolf, who: Account) {
  const { phase, players, current, until } = state;
  const isLate = phase === "daytimeDesc" && until - now() < (wolfTimes.daytimeDesc - 6) * 1000;
  if (isLate && claimGameExplanation("wolf", players[current] ?? 0))
    sayAsBot(room, who, luck.pickFrom(hints).replace("%1", `${current + 1}`));
}

/** Speaks in the player's turn, and ends it once the others have read it. Nothing is said twice in a game. */
function say(wolf: Wolf, who: Account, seat: number) {
  const { aid, count, phase, equals, current } = wolf.state;
  if (current !== seat) return wolf.living.includes(seat) ? help(wolf, who) : undefined;
  const turn = `${count} ${phase} ${equals} ${current}`;
  const known = spoken.get(wolf);
  if (known?.aid === aid && known.turn === turn) return known.until < now() ? wolf.pass(who) : undefined;
  const lines = known?.aid === aid ? known.lines : new Set<string>();
  const text = speechesOf(wolf, seat).find((line) => !lines.has(line)) ?? "过";
  spoken.set(wolf, { aid, turn, until: now() + readingTime(text), lines: lines.add(text) });
  wolf.handleStatement(seat, text);
  sayAsBot(wolf.room, who, text);
}

/** Shoots the most suspicious player, but nobody whom the hunter trusts. */
function shoot(wolf: Wolf, who: Account, seat: number) {
  const [worst] = likeliestWolves(wolfKnowledgeOf(wolf, seat), targetsByRole.hunter(wolf));
  if (worst && worst[1] >= 0) wolfActs.shoot(wolf, who, wolf.state.players[worst[0]] ?? 0);
}

/** The acts of each role at night. */
const nightly = new Map([
  ["wolf", hunt],
  ["guard", guard],
  ["seer", see],
]);

/** Lets a living player act who has not done so in this phase, after a random time. */
function act(wolf: Wolf, who: Account, seat: number) {
  const { phase, roles, night, count, players } = wolf.state;
  const role = roles[seat] ?? "";
  if (phase === "nightAction" || phase === "nightActionKilling") {
    if (luck.next() < 0.25) nightly.get(role)?.(wolf, who, seat);
  } else if (phase === "nightAntidote" && role === "witch") {
    if (night.victim >= 0 && luck.next() < (count ? 0.1 : 0.3)) wolfActs.save(wolf, who, players[night.victim] ?? 0);
  } else if (phase === "nightPoison" && role === "witch") {
    if (luck.next() < 0.3) poison(wolf, who, seat);
  } else if (phase === "daytimeVote" && luck.next() < 0.35) vote(wolf, who, seat);
}

registerBotPlayers<Wolf>("wolf", 9, (wolf, who) => {
  const { phase, done, hunter, shot } = wolf.state;
  const seat = wolf.seatOf(who.uid);
  if (phase === "wait") return wait(wolf, who);
  if (phase === "end") return luck.next() < 0.03 ? sayAsBot(wolf.room, who, luck.pickFrom(farewells)) : undefined;
  if (wolf.isSpeech) return say(wolf, who, seat);
  if (phase === "daytimeGun") {
    const mayShoot = seat >= 0 && seat === hunter && shot < 0;
    if (mayShoot && luck.next() < 0.3) shoot(wolf, who, seat);
  } else if (wolf.living.includes(seat) && !done.includes(seat)) act(wolf, who, seat);
});
