import { api, publicApi, ReplyWithExtras } from "../../server/api";
import { accounts } from "../../world/accounts";
import { daysLeftText } from "../room/roomGuards";
import { type GuardKind, guardPaymentInBag } from "./guardPrices";
import { guardLevels, guardsOf, levelsOf } from "./guards";

/** What in a user's bag pays for a guard, by level. */
function heldBy(uid: number, kind: GuardKind) {
  const held = guardLevels.flatMap((level) => {
    const thing = guardPaymentInBag(uid, kind, level);
    if (!thing) return [];
    const { cid: id, num, coupon } = thing;
    const type = coupon ? "coupon" : kind;
    return [[level, { id, num, type, duction_money: coupon?.off ?? 0, only_newpay: Number(coupon?.onlyNew ?? false) }] as const];
  });
  return Object.fromEntries(held);
}

api("profile/defend", ({ me, form }) => {
  const who = accounts.find(form.uid);
  const data = levelsOf(who.uid, me.uid).map((position) => ({ position }));
  return new ReplyWithExtras({ data }, { toName: who.name, icon: who.icon, commodities: heldBy(me.uid, "defend") });
});

api("profile/commoditiesnum", ({ me }) => {
  const held = Object.entries(heldBy(me.uid, "radio-defend"));
  return Object.fromEntries(held.map(([level, thing]) => [level, { ...thing, state: Number(me.paid > 0) }]));
});

publicApi("profile/defendList", ({ form }) => {
  return guardsOf(accounts.find(form.uid)).flatMap((guard) => {
    const by = accounts.get(guard.uid);
    return by ? [{ uid: by.uid, name: by.name, icon: by.icon, defend: guard.level, expire: daysLeftText(guard) }] : [];
  });
});
