import "../service/areas/games/under/underLife";
import { clueScore } from "../service/areas/games/under/talk/clueScore";
import { beliefOf } from "../service/areas/games/under/talk/suspicions";
import { requireUnderGame, type Under } from "../service/areas/games/under/Under";
import { findWordPair } from "../service/areas/games/under/words";
import { submitRoomLine } from "../service/areas/room/chat";
import { rooms } from "../service/areas/room/rooms";
import { joinMic } from "../service/areas/room/seats";
import { enterRoom } from "../service/areas/room/visits";
import { type Account, accounts } from "../service/world/accounts";
import { runBotsFor } from "../service/world/botSchedule";
import { shiftClock } from "../service/world/clock";
import { seededRandom } from "../service/world/seededRandom";
import type { Figure } from "./figure";

const luck = seededRandom("spies");

/** How the real player plays: votes by what the clues suggest, votes at random, or never speaks. */
type Way = "good" | "dice" | "silent";

/** A game of one real and five simulated players. */
interface Table {
  game: Under;
  me: Account;
  way: Way;
  aid: number;
  /** The seat that the real player accuses in the current vote, or -1. */
  accused: number;
  phase: string;
}

function table(way: Way): Table {
  const people = Array.from({ length: 5 }, () => accounts.create({ name: "玩家", simulated: true }));
  const me = accounts.create({ name: "来人" });
  const room = rooms.create(people[0] as Account, { type: "under" });
  for (const who of [...people, me]) {
    enterRoom(room, who);
    joinMic(room, who, -1);
  }
  return { game: requireUnderGame(room), me, way, aid: 0, accused: -1, phase: "" };
}

/** Makes the real player the undercover in half of the games, at random. */
function deal({ state }: Under, seat: number) {
  if (luck.next() < 0.5) state.unders = [seat];
  else if (state.unders.includes(seat)) state.unders = [(seat + 1) % 6];
}

/** Lets a simulated undercover give himself away in the first round, with a clue that fits only his own word. */
function slip(game: Under) {
  const { phase, count, current, unders, players, words } = game.state;
  const who = accounts.get(players[current] ?? 0);
  const found = findWordPair(words.under);
  if (phase !== "desc" || count || !unders.includes(current) || !who?.simulated || !found) return;
  submitRoomLine(game.room, who, luck.pickFrom(found.topic.own[found.side]));
  game.pass(who);
}

function act(one: Table) {
  const { game, me, way } = one;
  const { phase, current, heard, aid, votes } = game.state;
  const seat = game.seatOf(me.uid);
  if (phase === "send" && one.aid !== aid) deal(game, seat);
  one.aid = aid;
  if (phase !== "vote") one.accused = -1;
  if (!game.living.includes(seat) || !game.isRunning) return;
  const { word, isUnsure } = beliefOf({ aid, heard, seat, hiding: 1, word: game.wordOf(me.uid, aid) });
  const sounding = (fit: number) =>
    heard.findLast(({ by, about, text }) => about < 0 && by !== seat && clueScore(text, word) === fit);
  const { topic, side } = findWordPair(word) as NonNullable<ReturnType<typeof findWordPair>>;
  if (phase === "desc" && current === seat) {
    const isClose = (way === "dice" || sounding(1)) && luck.next() < 0.4;
    if (way !== "silent") submitRoomLine(game.room, me, luck.pickFrom(isClose ? topic.own[side] : topic.both));
    game.pass(me);
  } else if (phase === "vote" && game.mayVote(seat) && !votes.some(([, voters]) => voters.includes(seat))) {
    const suspects = game.living.filter((other) => other !== seat && game.isCandidate(other));
    const odd = way === "good" && !isUnsure ? sounding(-1) : undefined;
    if (way === "dice") one.accused = luck.pickFrom(suspects);
    else if (odd && suspects.includes(odd.by)) one.accused = odd.by;
    if (one.accused >= 0)
      submitRoomLine(game.room, me, odd ? `${odd.by + 1}号说的${odd.text}不对，他是卧底` : `我投${one.accused + 1}号`);
    game.vote(me, one.accused >= 0 ? one.accused : luck.pickFrom(suspects));
  }
}

/** For each vote of a player who is not the undercover: whether it is for the undercover. By chance a quarter would be. */
const firstVotes = ({ votes, unders }: Under["state"]) =>
  votes.flatMap(([target, voters]) => voters.flatMap((voter) => (unders.includes(voter) ? [] : unders.includes(target))));

/**
 * In percent: how often the real player wins on each side, and how
 * often the undercover he accuses, or he himself, is voted out.
 */
async function play(way: Way, games: number, alsoDo?: (game: Under) => void) {
  const tables = Array.from({ length: 50 }, () => table(way));
  const sums: Record<"populace" | "under" | "accused" | "accuser" | "hits", boolean[]> = {
    populace: [],
    under: [],
    accused: [],
    accuser: [],
    hits: [],
  };
  const ended = new Set<number>();
  while (ended.size < games) {
    for (const one of tables) {
      const { state, room } = one.game;
      if (state.phase === "wait") one.game.start(room.owner);
      const seat = one.game.seatOf(one.me.uid);
      const isOver = state.phase === "end" && !ended.has(state.aid);
      const isCounted = isOver || (state.phase === "result" && one.phase === "vote");
      one.phase = state.phase;
      if (isCounted && !state.count && !state.unders.includes(seat)) sums.hits.push(...firstVotes(state));
      if (isCounted && state.unders.includes(one.accused)) {
        sums.accused.push(state.out.includes(one.accused));
        sums.accuser.push(state.out.includes(seat));
      }
      const side = state.unders.includes(seat) ? "under" : "populace";
      if (isOver) sums[side].push(state.winner === side);
      if (isOver) ended.add(state.aid);
      act(one);
      alsoDo?.(one.game);
    }
    await runBotsFor(1000);
    shiftClock(1000);
    await new Promise((done) => setTimeout(done, 1));
  }
  for (const { game } of tables) rooms.all.delete(game.room.config.rid);
  const share = (all: boolean[]) => (100 * all.filter(Boolean).length) / all.length;
  return {
    won: share(sums.populace),
    hid: share(sums.under),
    accused: share(sums.accused),
    accuser: share(sums.accuser),
    hits: share(sums.hits),
  };
}

/** Simulated players should vote by what was said, and the undercover should still win some games. */
export default async (): Promise<Figure[]> => {
  const [good, dice, silent] = [await play("good", 400), await play("dice", 400), await play("silent", 400)];
  const { accused, accuser } = await play("good", 200, slip);
  return [
    { name: "accused rightly and with a reason, out next", value: accused, unit: "%", min: 85 },
    { name: "his accuser out in his place", value: accuser, unit: "%", limit: 5 },
    { name: "first votes that find the undercover", value: good.hits, unit: "%", min: 26 },
    { name: "the undercover wins against a good player", value: 100 - good.won, unit: "%", min: 8, limit: 28 },
    { name: "against dice", value: 100 - dice.won, unit: "%" },
    { name: "against a silent player", value: 100 - silent.won, unit: "%", min: 10, limit: 40 },
    { name: "a good player wins as the undercover", value: good.hid, unit: "%", min: 20, limit: 50 },
    { name: "dice win as the undercover", value: dice.hid, unit: "%" },
    { name: "a silent player wins as the undercover", value: silent.hid, unit: "%" },
  ];
};
