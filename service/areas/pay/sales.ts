import type { Account } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";

/** What a purchase comes to. */
export interface PurchaseQuote {
  /** In whole cents, with all that coupons and held stock take off. */
  price: number;
  /** How the statement calls it. */
  subject: string;
  /** Hands it over and tells whoever should know. */
  fulfill(): void;
}

/** The buyer's own words: whom, what, how many. Nothing in them is believed. */
export type PurchaseRequest = Readonly<Record<string, unknown>>;
/** `isPaid`: the money has come from outside for what was offered when he began to pay. He may have had to leave for that. */
type Sale = (buyer: Account, wish: PurchaseRequest, isPaid: boolean) => PurchaseQuote;

const sales = new Map<string, Sale>();

/** A kind of purchase: finds the price of a wish and what it brings, or refuses. */
export function sale(type: string, offer: Sale) {
  if (sales.has(type)) throw new Error(`Two sales of ${type}`);
  sales.set(type, offer);
}

export function quotePurchase(type: string, buyer: Account, wish: PurchaseRequest, isPaid = false): PurchaseQuote {
  const offer = sales.get(type)?.(buyer, wish, isPaid);
  if (!offer) throw new Refusal("暂不支持购买此商品");
  return offer;
}

/** Nobody pays more than he was shown. */
export function offerAsShown(type: string, buyer: Account, wish: PurchaseRequest, isPaid = false): PurchaseQuote {
  const offer = quotePurchase(type, buyer, wish, isPaid);
  if (!(offer.price <= Number(wish.money))) throw new Refusal("价格已变动，请重新打开后再试");
  return offer;
}
