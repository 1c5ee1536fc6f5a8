/*
 * Plays the simulated partners of real users. At each tick it looks at every duel that is not over
 * and plans or carries out the partner's next step: find one, enter, get ready, move, and now and
 * then speak. Nothing happens at once: `soon` counts ticks in `plans`, and a step goes on only
 * while the ticks keep asking for it by the same name. `plans` and `talking` exist only in memory
 * and lose their entries when a duel ends.
 */
import { appSockets } from "../../server/clientSockets";
import { hasListeners, joinVoiceAsBot, playClip } from "../../voice/voice";
import { isSimulated } from "../../world/accounts";
import { scheduleBots } from "../../world/botSchedule";
import { now } from "../../world/clock";
import { tryTransaction } from "../../world/kept";
import { seededRandom } from "../../world/seededRandom";
import { giftCatalog } from "../bag/giftCatalog";
import { giveInChat } from "../gift/giveInChat";
import { makeMove } from "./board";
import { type Duel, duelSide, duels, opponentOf, requireDuelRules } from "./duels";
import { findPartner } from "./findPartner";
import { enterLobby, joinLobby, markDuelPlayerReady } from "./lobby";
import { turnOf } from "./Rules";
import { isAtBoard } from "./tables";

const moment = 500;
const luck = seededRandom(`duels ${now()}`);
/** The next step of each simulated partner, and how many `moment`s he waits before it. */
const plans = new Map<string, { wait: number; step: string }>();

/** Runs `act` after a random delay. A new step replaces the one that was planned. */
function soon({ rid }: Duel, step: string, [from, to]: [number, number], act: () => void) {
  // The first call for a step only plans it, later ones count down. With a wait of 3, the third
  // call after the planning one acts.
  const plan = plans.get(rid);
  if (plan?.step !== step) return void plans.set(rid, { step, wait: luck.int(from, to) });
  if (--plan.wait > 0) return;
  // Set before `act` runs, so the step happens once, even if `act` throws: counting down from
  // infinity never reaches 0.
  plan.wait = Number.POSITIVE_INFINITY;
  act();
}

function seek(duel: Duel, uid: number) {
  const partner = findPartner(uid);
  if (partner) joinLobby(duel, partner);
  else plans.delete(duel.rid);
}

function inLobby(duel: Duel, uid: number, partner: number) {
  const { here, started, isInvite } = duel;
  if (!partner) return soon(duel, "find", [3, 8], () => seek(duel, uid));
  if (!isSimulated(partner)) return;
  // The partner's uid is part of the step's name, so a new partner gets a delay of his own.
  if (!here.includes(partner)) return soon(duel, `come ${partner}`, [1, 4], () => enterLobby(duel, partner));
  if (started.includes(partner)) return;
  const pays = duelSide(duel, partner) === 0;
  if (pays && !started.includes(uid)) return; // the player who pays begins last
  // sometimes a simulated player does not react
  const isAway = !isInvite && !pays && seededRandom(`${duel.rid} ${partner}`).next() < 0.12;
  // The random number is seeded with the duel and the partner, so the decision is the same at each
  // tick. A draw from `luck` would soon let him react after all.
  if (isAway) plans.delete(duel.rid);
  else
    soon(duel, `start ${partner}`, [2, 8], () => {
      const rose = giftCatalog.get(1);
      if (pays && rose) giveInChat(partner, uid, rose);
      markDuelPlayerReady(partner);
    });
}

/** Lets a simulated player speak once the user is in the voice channel. Sometimes the player turns his microphone off. */
function talk({ rid }: Duel, uid: number, partner: number) {
  const known = talking.get(rid);
  const isNew = known?.partner !== partner;
  // A partner who is new in the channel speaks at once. After that, only about one tick in a
  // hundred switches his microphone.
  if (!isSimulated(partner) || !hasListeners(rid) || (!isNew && luck.next() > 0.01)) return;
  const isOn = isNew || !known?.isOn;
  talking.set(rid, { partner, isOn });
  if (isNew) joinVoiceAsBot(rid, partner);
  appSockets.push(uid, "game.audio.enabled", { rid, uid: partner, enabled: Number(isOn) });
  if (isOn) playClip(rid, partner, luck.pickFrom(["welcome", "funny", "turn"])).catch(console.error);
}
const talking = new Map<string, { partner: number; isOn: boolean }>();

function onBoard(duel: Duel, partner: number) {
  const { moves } = duel;
  const side = duelSide(duel, partner);
  if (!isSimulated(partner) || turnOf(moves) !== side) return;
  // `think` gets a copy, so it cannot change the stored moves.
  const think = () => makeMove(duel, side, moves.length, requireDuelRules(duel).think([...moves], luck.next));
  // The number of the move names the step, so each move has its own delay. The first move of
  // either side comes after a shorter one.
  soon(duel, `move ${moves.length}`, moves.length < 2 ? [2, 4] : [2, 7], think);
}

scheduleBots(moment, () => {
  // A duel that is no longer stored counts as over, so its entries go too.
  for (const known of [plans, talking])
    for (const rid of known.keys()) if ((duels.get(rid)?.phase ?? "over") === "over") known.delete(rid);
  for (const duel of duels.values()) {
    // Duels without a real user are skipped. With two real users the first one is taken, and the
    // checks for a simulated partner end the work.
    const uid = duel.players.find((uid) => uid > 0 && !isSimulated(uid));
    if (!uid || duel.phase === "over") continue;
    const partner = opponentOf(duel, uid);
    tryTransaction(() => {
      if (duel.phase === "board" && isAtBoard(duel, uid)) onBoard(duel, partner);
      else if (duel.phase === "lobby" && duel.here.includes(uid)) inLobby(duel, uid, partner);
    });
    if (duel.here.length === 2) talk(duel, uid, partner);
  }
});
