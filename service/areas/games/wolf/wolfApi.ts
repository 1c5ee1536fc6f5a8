import type { WolfAct, WolfRole } from "../../../../wire/wolf";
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

/** Whoever has not heard the answer asks again. It counts once. */
const act = (path: WolfAct, does: (wolf: Wolf, me: Account, form: Record<string, string>) => void) =>
  api(path, ({ me, form, once }) => once(() => does(gameOf(form.rid), me, form)));

act("roomwolf/setMode", (wolf, me, { m }) => wolf.setMode(me, Number(m)));
act("roomwolf/start", (wolf, me) => wolf.start(me));
act("roomwolf/end", (wolf, me, { aid }) => wolf.stop(me, Number(aid)));
act("roomwolf/pass", (wolf, me) => wolf.pass(me));
act("roomwolf/wolfExplode", (wolf, me) => wolf.explode(me));
act("roomwolf/wolfKill", (wolf, me, { cuid, isKill, count }) => acts.kill(wolf, me, Number(cuid), isKill === "1", Number(count)));
act("roomwolf/vote", (wolf, me, { cuid, count }) => acts.vote(wolf, me, Number(cuid), Number(count)));
act("roomwolf/guardRole", (wolf, me, { cuid, count }) => acts.guard(wolf, me, Number(cuid), Number(count)));
act("roomwolf/antidote", (wolf, me, { cuid }) => acts.save(wolf, me, Number(cuid)));
act("roomwolf/poison", (wolf, me, { cuid }) => acts.poison(wolf, me, Number(cuid)));
act("roomwolf/gun", (wolf, me, { cuid }) => acts.shoot(wolf, me, Number(cuid)));

api("roomwolf/seerRole", ({ me, form }) => ({ role: acts.see(gameOf(form.rid), me, Number(form.cuid)) }));
