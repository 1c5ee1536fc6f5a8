import type { Purchase } from "../../base/managers";
import { formerRequestName, requestName } from "../../base/requests/requestName";
import type { BagStock, Gift } from "./giftApi";
import type { Receivers } from "./Receivers";
import type { GiftSheetArgs } from "./register";

interface Choice extends Pick<GiftSheetArgs, "scene" | "target" | "order"> {
  room: { rid: number; position: { position: number } | undefined } | undefined;
  gift: Gift;
  /** The number of gifts for each receiver. `total` is the number for all of them. */
  count: number;
  total: number;
  /** The item of the user's bag that pays for the gifts, or for a part of their price. */
  stock: BagStock | undefined;
  receivers: Pick<Receivers, "uids" | "positions">;
}

/** The item of the bag that pays: a coupon, or one that covers all gifts. Otherwise the user buys all of them. */
export const payingBagItemFor = ({ stock }: Gift, total: number) =>
  stock && (stock.type === "coupon" || stock.count >= total) ? stock : undefined;

/** The sum that the user has to pay, in whole cents. */
export function giftAmountDue({ price }: Pick<Gift, "price">, total: number, stock: BagStock | undefined): number {
  if (!stock) return price * total;
  return stock.type === "coupon" ? Math.max(0, price * total - stock.off) : 0;
}

/** The purchase of a gift. `money` is the full price: the service itself takes off what the bag pays. */
export function giftPurchase({ scene, target, order = "", room, gift, count, total, stock, receivers }: Choice): Purchase {
  const money = gift.price * total;
  const source = {
    cid: stock?.cid ?? 0,
    ctype: stock?.type ?? "",
    duction_money: stock?.off ?? 0,
    version: 1,
    num: stock?.type === "key" ? 0 : total,
  };
  const about = (to: number | string) => requestName`gift ${to} ${gift.id} x${count}`;
  if (scene === "order") {
    const params = { id: BigInt(order), gid: gift.id, num: count, order_account: 1, target_account: "order" };
    return { type: "order-more", money, params, about: about(`order ${order}`), accountType: 1 };
  }
  const given = { giftId: gift.id, giftNum: count };
  if (scene === "private") return { type: "chat-gift", money, params: { to: target, ...given, ...source }, about: about(target) };
  const params = {
    rid: room?.rid ?? 0,
    uids: receivers.uids.join(),
    positions: receivers.positions.join(),
    position: room?.position?.position ?? -1,
    ...given,
    price: gift.price,
    ...source,
  };
  const together = formerRequestName(`gift ${room?.rid} ${receivers.uids} ${gift.id} x${count}`);
  return { type: "package", money, params, about: [...receivers.uids.map(about), together] };
}

/** How to pay: from the balance at once, on the panel that explains a coupon, or as the user chooses. */
export function paymentMethodFor(stock: BagStock | undefined, money: number, balance: number, platform: "android" | "ios") {
  const isEnough = balance >= money || (stock?.type === "coupon" && stock.off >= money); // a coupon may cover the whole price
  if (stock?.type !== "coupon") return stock || isEnough ? "balance" : "choice";
  if (isEnough && !stock.onlyNew) return "balance";
  return platform === "android" ? "coupon" : "choice";
}
