import type { OrderGift } from "../../../wire/orders";
import type { Account } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { findServiceOption } from "../companions/companionSkills";
import { payingGifts } from "../companions/prices";

/** The gift to pay an order with: the one with this id, or the cheapest. It must be worth at least one unit. */
export function paymentGiftFor(companion: Account, way: number, num: number, id?: number): OrderGift {
  const price = findServiceOption(companion, way)?.price ?? 0;
  const gift = payingGifts.find((good) => good.price >= price && (id === undefined || good.id === id));
  if (!gift) throw new Refusal("请选择礼物");
  return { gid: gift.id, num, price: gift.price, name: gift.name };
}
