import type { WolfActionPath, WolfRole } from "../../../../wire/wolf";
import { type ApiRequest, api } from "../../../server/api";
import { registerCommand } from "../../../server/control";
import { type Account, accounts } from "../../../world/accounts";
import { Refusal } from "../../../world/Refusal";
import { serialToNumber } from "../../../world/serials";
import { registerSale } from "../../pay/sales";
import { rooms } from "../../room/rooms";
import { requireWolfGame, type Wolf } from "./Wolf";
import { wolfActs } from "./wolfActs";

const gameOf = (rid: unknown) => requireWolfGame(rooms.find(Number(rid)));

declare module "../../../server/control" {
  interface Commands {
    /** Lets a user without a client act on the player at a position. Returns the game's state. */
    wolf(args: {
      rid: number;
      uid?: number;
      act?: "start" | "pass" | "explode" | Exclude<keyof typeof wolfActs, "bid" | "priceFor">;
      position?: number;
      /** Roles by seat, in place of those that were dealt at random. */
      roles?: WolfRole[];
      mode?: 1 | 2;
    }): Wolf["state"];
  }
}

registerCommand("wolf", ({ rid, uid = 0, act, position = -1, roles, mode }) => {
  const wolf = gameOf(rid);
  const who = accounts.get(uid) as Account;
  if (mode) wolf.chooseMode(mode);
  if (roles) wolf.state.roles = roles;
  if (act === "start" || act === "pass" || act === "explode") wolf[act](who);
  else if (act) wolfActs[act](wolf, who, wolf.state.players[position] ?? 0);
  return wolf.state;
});

/** Bids for a role, which costs nothing yet: the player who gets it pays when it is dealt. */
registerSale("wolf-role", (buyer, { rid, role, money }) => {
  const wolf = gameOf(rid);
  const price = wolfActs.priceFor(wolf, buyer, role) * 100;
  if (!(Number(money) >= price)) throw new Refusal("价格已变动，请重新打开后再试");
  if (buyer.money < price) throw new Refusal("余额不足，请先充值");
  return { price: 0, subject: "狼人杀抢身份", fulfill: () => wolfActs.bid(wolf, buyer, role as WolfRole) };
});

/** Handles a request that acts in the game. It counts once, even if repeated after a lost response. */
const act = <At extends WolfActionPath>(path: At, does: (wolf: Wolf, asked: ApiRequest<Account, At>) => void) =>
  api(path, (asked) => asked.once(() => does(gameOf(asked.form.rid), asked)));

act("roomwolf/setMode", (wolf, { me, form }) => wolf.setMode(me, form.m));
act("roomwolf/start", (wolf, { me }) => wolf.start(me));
act("roomwolf/end", (wolf, { me, form }) => wolf.stop(me, serialToNumber(form.aid)));
act("roomwolf/pass", (wolf, { me }) => wolf.pass(me));
act("roomwolf/wolfExplode", (wolf, { me }) => wolf.explode(me));
act("roomwolf/wolfKill", (wolf, { me, form }) => wolfActs.kill(wolf, me, form.cuid, form.isKill, form.count));
act("roomwolf/vote", (wolf, { me, form }) => wolfActs.vote(wolf, me, form.cuid, form.count));
act("roomwolf/guardRole", (wolf, { me, form }) => wolfActs.guard(wolf, me, form.cuid, form.count));
act("roomwolf/antidote", (wolf, { me, form }) => wolfActs.save(wolf, me, form.cuid));
act("roomwolf/poison", (wolf, { me, form }) => wolfActs.poison(wolf, me, form.cuid));
act("roomwolf/gun", (wolf, { me, form }) => wolfActs.shoot(wolf, me, form.cuid));

api("roomwolf/seerRole", ({ me, form }) => ({ role: wolfActs.see(gameOf(form.rid), me, form.cuid) }));
