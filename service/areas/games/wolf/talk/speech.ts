/*
 * Composes the Chinese lines that a simulated player could say in his turn. `speechesOf` tries the
 * cases in a fixed order and returns at the first that fits: a seer's report, a false seer's
 * invention, the witch's rescue, last words, a reply to an accuser, a plain role claim, then a
 * suspicion. Small talk fills up most of these lists and is the fallback. What was said and voted
 * before comes from the game's state, and nothing is written back to it.
 */
import { seededRandom } from "../../../../world/seededRandom";
import { canFillText, fillText } from "../../../../world/texts";
import type { WolfMode } from "../roles";
import type { Wolf } from "../Wolf";
import { type Claim, contradictions } from "./claims";
import quietText from "./quiet.txt?raw";
import { smallTalkSlotsFor, speakersOf } from "./smallTalkSlotsFor";
import { credibleSeers, likeliestWolves, provenSeer, type WolfKnowledge } from "./suspicions";
import { wolfKnowledgeOf } from "./wolfKnowledgeOf";

const luck = seededRandom("wolf speech");
const number = (seat: number) => `${seat + 1}号`;
/**
 * A wolf gets the word for a villager, so that no text built from his role gives him away.
 */
const names = { seer: "预言家", witch: "女巫", hunter: "猎人", guard: "守卫", popular: "平民", wolf: "平民" } as const;

/** The knowledge that a player pretends to have. A wolf acts as if he knew only himself. */
export const pretendedKnowledge = (wolf: Wolf, seat: number): WolfKnowledge => {
  const { roles, said, ballots, innocent } = wolf.state;
  if (roles[seat] !== "wolf") return wolfKnowledgeOf(wolf, seat);
  // The other wolves are left out, so he weighs them like anybody else and may even accuse one.
  const known = new Map([seat, ...innocent].map((one) => [one, "good"] as const));
  return { said, ballots, known, seer: provenSeer(said, innocent) };
};

/** The most suspicious player in this view, if one stands out. */
export function suspectOf(view: WolfKnowledge, seats: readonly number[]) {
  // The list is sorted, so the first entry decides. With no seats, or a top weight of 0 or less,
  // nobody is suspected.
  const [first] = likeliestWolves(view, seats);
  return first && first[1] > 0 ? first[0] : undefined;
}

/** The wolf who pretends to be the seer, or -1. There is one in most games. */
function falseSeer({ aid, roles }: Wolf["state"]) {
  // The generator is made anew from the game's number, so that each call in a game names the same
  // wolf without storing him. Dead wolves stay in the draw, or a death could pass the part on to
  // another.
  const game = seededRandom(`liar ${aid}`);
  const wolves = roles.flatMap((role, seat) => (role === "wolf" ? seat : []));
  return game.next() < 0.8 ? game.pickFrom(wolves) : -1;
}

const saidBy = (said: readonly Claim[], seat: number) => said.filter(({ by, about }) => by === seat && about !== seat);
const isSeerClaimed = (said: readonly Claim[], seat: number) =>
  said.some(({ by, about, is }) => by === seat && about === seat && is === "seer");

/** The seer's report of players whom he has checked, once it is worth revealing himself to the wolves. */
function tellSeen({ state, living }: Wolf, seat: number) {
  const { seen, roles, said, count, phase } = state;
  const all = Object.values(seen);
  const rival = said.some(({ by, about, is }) => by === about && by !== seat && is === "seer");
  const found = all.filter((one) => roles[one] === "wolf" && living.includes(one));
  // Any of these reasons makes him speak for sure. Without one he still speaks unless the draw
  // below falls under 0.3.
  const dares = phase === "daytimeLastWords" || found.length || rival || count > 1 || isSeerClaimed(said, seat);
  if (!all.length || (!dares && luck.next() < 0.3)) return undefined;
  const news = all.filter((one) => !saidBy(said, seat).some(({ about }) => about === one));
  // Adds one living wolf even if he was reported before, and the Set drops him if he is also news.
  // If seat 2 was reported and seat 5 is a newly found wolf, only seat 5 is told, as "6号是狼人".
  const told = [...new Set([...news, ...found.slice(0, 1)])];
  // The wording must keep matching the patterns in `claimsIn`, or the verdict cannot be read back
  // as a claim.
  const verdicts = told.map((one) => `${number(one)}${roles[one] === "wolf" ? "是狼人" : "是好人"}`);
  return `我是预言家，${verdicts.length ? `验了人：${verdicts.join("，")}` : "昨晚没有新消息"}${found.length ? "，今天投他" : ""}`;
}

/** The invented report of a false seer. Sometimes he contradicts what he said the day before. */
function invent({ state, living }: Wolf, seat: number) {
  const { roles, said } = state;
  const before = saidBy(said, seat);
  const old = before.find(({ about }) => living.includes(about));
  // Turns his earlier verdict round, which `contradictions` then detects: a seat he called a wolf
  // is now called good.
  if (old && luck.next() < 0.5) return `我是预言家，我说过的，${number(old.about)}${old.is === "wolf" ? "是好人" : "是狼人"}`;
  // Seats he has already judged are excluded, so that a new verdict cannot contradict an old one
  // by accident.
  const fresh = living.filter((one) => one !== seat && !before.some(({ about }) => about === one));
  if (!fresh.length) return "我是预言家，跟着我投就行";
  const mates = fresh.filter((one) => roles[one] === "wolf");
  // Sometimes he vouches for another wolf; otherwise he accuses somebody who is none.
  if (mates.length && luck.next() < 0.35) return `我是预言家，昨晚验了${number(luck.pickFrom(mates))}，是好人`;
  const others = fresh.filter((one) => roles[one] !== "wolf");
  return others.length ? `我是预言家，昨晚验了${number(luck.pickFrom(others))}，是狼人，今天投他` : "我是预言家，跟着我投就行";
}

/** Reasons to accuse a player, from what was said and voted, the best ones first. */
function reasonsFor(view: WolfKnowledge, suspect: number, hasSpoken: boolean): string[] {
  const { said, ballots } = view;
  const name = number(suspect);
  const lie = contradictions(said).find(({ by }) => by === suspect);
  const seers = credibleSeers(view);
  const [seer = -1] = seers;
  const accuser = said.find(({ by, about, is }) => about === suspect && is === "wolf" && seers.includes(by));
  const against = ballots.find(({ votes }) => votes.some(([voter, target]) => voter === suspect && target === seer));
  // Each kind of evidence that is missing adds nothing. The last line needs no evidence, so the
  // list is never empty.
  return [
    ...(lie
      ? [
          lie.about === suspect ? `${name}一会儿一个身份，露馅了吧` : `${name}对${number(lie.about)}的说法前后不一样，露馅了吧`,
          `${name}自己说的话都对不上，我投他`,
        ]
      : []),
    ...(accuser
      ? [`我信${number(accuser.by)}，今天先出${name}`, `${number(accuser.by)}说得有道理，我跟`, `${name}，轮到你解释了`]
      : []),
    ...(against ? [`第${against.day}天${name}投了${number(seer)}，我可记着呢`, `${name}为什么要投${number(seer)}？说说看`] : []),
    ...(seers.length > 1
      ? [`${seers.map(number).join("和")}都跳预言家，里面肯定有一个在骗人`, "两个预言家，今天从里面挑一个"]
      : []),
    ...(hasSpoken ? [`${name}说话有点虚，我想再听听`] : []),
    `我先怀疑${name}，说不上来，就是感觉`,
  ];
}

/** Texts for players who have learned nothing new. `smallTalkSlotsFor` fills the slots. */
const quiet = quietText.trim().split("\n");

const openings = [
  "我是%1，昨晚没什么可说的",
  "我是%1，别在我身上浪费票",
  "直说吧，我是%1",
  "我是%1，信不信由你们",
  "我是%1，听我一句，先别乱投",
  "再说一遍，我是%1",
];
/** Roles that wolves claim to have. Careless wolves later claim a different one. */
const masksIn = (mode: WolfMode) => ["平民", "平民", "女巫", "平民", mode === 2 ? "猎人" : "守卫"];

const mixed = <Item>(items: readonly Item[]) => {
  // Items are drawn from a copy, as `splice` would otherwise empty the caller's list. This relies
  // on `luck.int` staying below its upper bound.
  const rest = [...items];
  return items.map(() => rest.splice(luck.int(0, rest.length), 1)[0] as Item);
};

/** Texts that a simulated player could say in his turn, the best first. */
export function speechesOf(wolf: Wolf, seat: number): string[] {
  const { roles, said, phase, count, mode, saved } = wolf.state;
  const role = roles[seat] ?? "popular";
  const others = wolf.living.filter((one) => one !== seat);
  const today = smallTalkSlotsFor(wolf, seat);
  const smallTalk = mixed(quiet.filter((line) => canFillText(line, today))).map((line) => fillText(line, today));
  const news = role === "seer" && tellSeen(wolf, seat);
  if (news) return [news, ...smallTalk];
  // On the first day he may hold back, but from the second on he always plays the seer.
  if (seat === falseSeer(wolf.state) && (count > 1 || luck.next() < 0.7)) return [invent(wolf, seat), ...smallTalk];
  // She tells of the rescue only while she has made no claim about another player.
  if (role === "witch" && saved >= 0 && !saidBy(said, seat).length && luck.next() < 0.6)
    return [`我是女巫，我救过${number(saved)}，${number(saved)}是好人`, ...smallTalk];
  const name = names[role];
  // Comes after the reports above, so that a dying seer or witch can still pass on what they know.
  if (phase === "daytimeLastWords")
    return mixed([`我是${name}，你们加油`, `可惜了，我是${name}`, `投错了，我是${name}`, "好人加油，我先走了"]);
  const accuser = said.find(({ by, about, is }) => about === seat && is === "wolf" && wolf.living.includes(by));
  if (accuser && luck.next() < 0.6)
    return [`${number(accuser.by)}在骗人，我是${name}，投我就亏了`, `我真是${name}，${number(accuser.by)}才有问题`, ...smallTalk];
  if (luck.next() < (role === "wolf" ? 0.45 : 0.2))
    return mixed(openings).map((line) => line.replace("%1", role === "wolf" ? luck.pickFrom(masksIn(mode)) : name));
  const view = pretendedKnowledge(wolf, seat);
  const suspect = suspectOf(view, others);
  if (suspect === undefined || luck.next() < 0.2) return smallTalk;
  return [...reasonsFor(view, suspect, speakersOf(wolf).includes(suspect)), ...smallTalk];
}
