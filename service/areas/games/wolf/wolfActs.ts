import type { WolfPhase, WolfRole } from "../../../../wire/wolf";
import type { Account } from "../../../world/accounts";
import { Refusal } from "../../../world/Refusal";
import { saveRoom } from "../../room/kept";
import { stateFor } from "../../room/state";
import { packForRoom } from "../../room/tell";
import { targetsByRole } from "./phaseMessageFor";
import { roleOffers } from "./roles";
import type { Wolf } from "./Wolf";

const nightActions: WolfPhase[] = ["nightAction", "nightActionKilling"];

/** The seat of the player who acts. Refuses the wrong role, phase or day. */
function actor(wolf: Wolf, { uid }: Account, phases: WolfPhase[], role?: WolfRole, count = wolf.state.count) {
  const { phase, roles } = wolf.state;
  const seat = wolf.seatOf(uid);
  if (!phases.includes(phase) || count !== wolf.state.count) throw new Refusal("现在不能进行此操作");
  if (!wolf.living.includes(seat) || (role && roles[seat] !== role)) throw new Refusal("你不能进行此操作");
  return seat;
}

/** The seat of the chosen player. Refuses one who was not offered. */
function chosen(wolf: Wolf, uid: number, offered: number[]) {
  const seat = wolf.seatOf(uid);
  if (!offered.includes(seat)) throw new Refusal("不能选择该玩家");
  return seat;
}

function finish({ state }: Wolf, seat: number) {
  if (state.done.includes(seat)) throw new Refusal("你已经选择过了");
  state.done.push(seat);
}

/** Stores a choice, and sends it only to its witnesses. Others must not even learn that there was one. */
function keep({ room, state, phaseMessage }: Wolf, edit: () => void, witnesses: number[] = []) {
  edit();
  saveRoom(room);
  for (const uid of witnesses.map((seat) => state.players[seat] ?? 0)) {
    const data = { ...stateFor(room, uid), _options: phaseMessage(uid) };
    room.visitors.get(uid)?.tell?.(packForRoom({ name: "room.refersh", data }));
  }
}

/** The choices of players. Each refuses a player who may not choose or already has. */
export const wolfActs = {
  /** Returns the role's price in coins. */
  priceFor(wolf: Wolf, { uid }: Account, role: unknown) {
    const { phase, bids, mode } = wolf.state;
    const seat = wolf.seatOf(uid);
    if (phase !== "getRole" || seat < 0) throw new Refusal("现在不能抢身份");
    if (bids.some(([by]) => by === seat)) throw new Refusal("你已经抢过身份了");
    const offer = roleOffers(mode).find((one) => one.role === role);
    if (!offer) throw new Refusal("没有这个身份");
    return offer.price;
  },

  bid(wolf: Wolf, me: Account, role: WolfRole) {
    wolfActs.priceFor(wolf, me, role);
    keep(wolf, () => void wolf.state.bids.push([wolf.seatOf(me.uid), role]));
  },

  guard(wolf: Wolf, me: Account, target: number, count?: number) {
    const seat = actor(wolf, me, nightActions, "guard", count);
    const guarded = chosen(wolf, target, targetsByRole.guard(wolf));
    finish(wolf, seat);
    keep(wolf, () => void (wolf.state.night.guarded = guarded));
  },

  /** Shows the seer a player's role, once a night. He may repeat the same choice after a lost response. */
  see(wolf: Wolf, me: Account, target: number) {
    const seat = actor(wolf, me, nightActions, "seer");
    const position = chosen(wolf, target, targetsByRole.seer(wolf));
    const { seen, count, roles } = wolf.state;
    if (seen[count] !== position) {
      finish(wolf, seat);
      keep(wolf, () => void (seen[count] = position));
    }
    return { position, role: roles[position] as WolfRole };
  },

  /** Sets or removes the victim that a wolf wants. The other wolves see it. */
  kill(wolf: Wolf, me: Account, target: number, isKill = true, count?: number) {
    const seat = actor(wolf, me, nightActions, "wolf", count);
    const victim = chosen(wolf, target, targetsByRole.wolf(wolf));
    const { night, roles } = wolf.state;
    const others = night.kills.filter(([by, at]) => by !== seat || (!isKill && at !== victim));
    const edit = () => {
      night.kills = isKill ? [...others, [seat, victim]] : others;
      wolf.state.phase = "nightActionKilling";
    };
    const wolves = wolf.living.filter((one) => roles[one] === "wolf");
    keep(wolf, edit, wolves);
  },

  save(wolf: Wolf, me: Account, target: number) {
    const seat = actor(wolf, me, ["nightAntidote"], "witch");
    const { antidote, night, count } = wolf.state;
    if (!antidote || night.victim < 0) throw new Refusal("解药已经用完了");
    chosen(wolf, target, [night.victim]);
    if (night.victim === seat && count) throw new Refusal("女巫只有首夜可以自救");
    finish(wolf, seat);
    keep(wolf, () => {
      night.isSaved = true;
      Object.assign(wolf.state, { antidote: false, saved: night.victim });
    });
  },

  poison(wolf: Wolf, me: Account, target: number) {
    const seat = actor(wolf, me, ["nightPoison"], "witch");
    const { poison, night } = wolf.state;
    if (!poison || night.isSaved) throw new Refusal("现在不能使用毒药");
    const poisoned = chosen(wolf, target, targetsByRole.witch(wolf));
    finish(wolf, seat);
    keep(wolf, () => {
      night.poisoned = poisoned;
      wolf.state.poison = false;
    });
  },

  /** Lets the dead hunter shoot a player. */
  shoot(wolf: Wolf, { uid }: Account, target: number) {
    const { phase, hunter, shot } = wolf.state;
    const seat = wolf.seatOf(uid);
    const mayShoot = (phase === "daytimePublishDead" || phase === "daytimeGun") && seat >= 0 && seat === hunter;
    if (!mayShoot || shot >= 0) throw new Refusal("现在不能开枪");
    const victim = chosen(wolf, target, targetsByRole.hunter(wolf));
    keep(wolf, () => void (wolf.state.shot = victim));
    wolf.hurry();
  },

  vote(wolf: Wolf, me: Account, target: number, count?: number) {
    const seat = actor(wolf, me, ["daytimeVote"], undefined, count);
    const exiled = chosen(wolf, target, targetsByRole.voter(wolf, seat));
    finish(wolf, seat);
    keep(wolf, () => void wolf.state.votes.push([seat, exiled]));
    const { done } = wolf.state;
    if (!wolf.living.some((voter) => wolf.isHere(voter) && !done.includes(voter))) wolf.hurry();
  },
};
