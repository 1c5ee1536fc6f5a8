import type { WolfRole } from "../../../../wire/wolf";
import { api } from "../../../server/api";
import { command } from "../../../server/control";
import { type Account, accounts } from "../../../world/accounts";
import { Refusal } from "../../../world/Refusal";
import { sale } from "../../pay/sales";
import { rooms } from "../../room/rooms";
import { acts } from "./acts";
import { type Wolf, wolfIn } from "./Wolf";

const gameOf = (rid: unknown) => wolfIn(rooms.find(rid));

declare module "../../../server/control" {
  interface Commands {
    /** Somebody without a phone acts, on whoever sits at a position. Gives what the game knows then. */
    wolf(args: {
      rid: number;
      uid?: number;
      act?: "start" | "pass" | "explode" | Exclude<keyof typeof acts, "bid" | "priceFor">;
      position?: number;
      /** Instead of what chance would deal. */
      roles?: WolfRole[];
      mode?: 1 | 2;
    }): Wolf["state"];
  }
}

command("wolf", ({ rid, uid = 0, act, position = -1, roles, mode }) => {
  const wolf = gameOf(rid);
  const who = accounts.get(uid) as Account;
  if (mode) wolf.chooseMode(mode);
  if (roles) wolf.state.roles = roles;
  if (act === "start" || act === "pass" || act === "explode") wolf[act](who);
  else if (act) acts[act](wolf, who, wolf.state.players[position] ?? 0);
  return wolf.state;
});

/** A bid costs nothing yet: who gets the role pays when it is dealt. */
sale("wolf-role", (buyer, { rid, role, money }) => {
  const wolf = gameOf(rid);
  const price = acts.priceFor(wolf, buyer, role) * 100;
  if (!(Number(money) >= price)) throw new Refusal("价格已变动，请重新打开后再试");
  if (buyer.money < price) throw new Refusal("余额不足，请先充值");
  return { price: 0, subject: "狼人杀抢身份", hand: () => acts.bid(wolf, buyer, role as WolfRole) };
});

api("roomwolf/setMode", ({ me, form }) => gameOf(form.rid).setMode(me, Number(form.m)));
api("roomwolf/start", ({ me, form }) => gameOf(form.rid).start(me));
api("roomwolf/end", ({ me, form }) => gameOf(form.rid).stop(me, Number(form.aid)));
api("roomwolf/pass", ({ me, form }) => gameOf(form.rid).pass(me));
api("roomwolf/wolfExplode", ({ me, form }) => gameOf(form.rid).explode(me));
api("roomwolf/wolfKill", ({ me, once, form: { rid, cuid, isKill, count } }) =>
  once(() => acts.kill(gameOf(rid), me, Number(cuid), isKill === "1", Number(count))),
);
api("roomwolf/seerRole", ({ me, form }) => ({ role: acts.see(gameOf(form.rid), me, Number(form.cuid)) }));

/** Whoever chose without hearing the answer asks again. It counts once. */
const choice = (
  path: `roomwolf/${"vote" | "guardRole" | "antidote" | "poison" | "gun"}`,
  choose: (wolf: Wolf, me: Account, target: number, count: number) => void,
) => api(path, ({ me, form, once }) => once(() => choose(gameOf(form.rid), me, Number(form.cuid), Number(form.count))));

choice("roomwolf/vote", acts.vote);
choice("roomwolf/guardRole", acts.guard);
choice("roomwolf/antidote", acts.save);
choice("roomwolf/poison", acts.poison);
choice("roomwolf/gun", acts.shoot);
