import { randomUUID } from "node:crypto";
import type { Prize, Reward } from "../../../wire/rewards";
import { appSockets } from "../../server/clientSockets";
import type { Account } from "../../world/accounts";
import { putInBag, requireCommodity } from "../bag/bags";
import { cidOfGift } from "../bag/commodities";
import type { GiftItem } from "../bag/giftCatalog";

export function rewardOf(cid: number, num: number): Reward {
  const { type, name, image, price, days, coupon, extName } = requireCommodity(cid);
  return {
    num,
    cid,
    type,
    name,
    image,
    price: `${price}`,
    period: `${days}`,
    ext_name: extName,
    coupon_type: coupon?.type ?? "",
    duction_money: `${coupon?.off ?? 0}`,
  };
}

/** Puts things into a user's bag and shows them to him. */
export function grantRewards(uid: number, things: [cid: number, num: number][]) {
  for (const [cid, num] of things) putInBag(uid, cid, num);
  appSockets.push(
    uid,
    "on.gift.reward",
    things.map(([cid, num]) => rewardOf(cid, num)),
  );
}

function prizeOf({ id, name }: GiftItem, num: number): Prize {
  const cid = cidOfGift(id);
  return { cid, _num: num, type: "gift", name, image: requireCommodity(cid).image };
}

/** Puts prizes into a user's bag and plays their animation on his phone. */
export function awardPrizes({ uid, name, vip, title }: Account, won: Map<GiftItem, number>, from: "boxes" | "pieces") {
  const gifts = [...won].map(([good, num]) => ({ ...prizeOf(good, num), price: good.price }));
  for (const { cid, _num } of gifts) putInBag(uid, cid, _num);
  if (from === "pieces") return void appSockets.push(uid, "on.piece.exchange.result", { extra: { gifts } });
  for (const gift of gifts) {
    const winner = { uid, to_uid: uid, vip, vip_new: vip, title, from: name };
    const extra = { gift, ...winner, price: gift.price, type: "box" as const, uuid: randomUUID() };
    appSockets.push(uid, "on.box.open.result", { content: `恭喜获得 ${gift.name} x${gift._num}`, extra });
  }
}
