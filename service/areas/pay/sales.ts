import type { PurchaseKind, Purchases } from "../../../wire/purchases";
import type { Account } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";

/** The price and content of a purchase. */
export interface PurchaseQuote {
  /** The price in whole cents, after coupons and things from the bag. */
  price: number;
  /** The text in the statement. */
  subject: string;
  /** Delivers the purchase and notifies clients. */
  fulfill(): void;
}

type NamesIn<Params> = Params extends unknown ? keyof Params : never;
/** The buyer's request: for whom, what, how many, and the price that he saw. Its values are unchecked. */
export type PurchaseRequest<Kind extends PurchaseKind = PurchaseKind> = {
  readonly [Name in NamesIn<Purchases[Kind]> | "money"]?: unknown;
};
/** `isPaid`: the money has already come from a payment app. The buyer may have left the room to pay. */
type Sale<Kind extends PurchaseKind> = (buyer: Account, wish: PurchaseRequest<Kind>, isPaid: boolean) => PurchaseQuote;

const sales = new Map<string, Sale<PurchaseKind>>();

/** Registers a type of purchase. `offer` finds price and content, or refuses. */
export function registerSale<Kind extends PurchaseKind>(type: Kind, offer: Sale<Kind>) {
  if (sales.has(type)) throw new Error(`Two sales of ${type}`);
  sales.set(type, offer);
}

export function quotePurchase(type: PurchaseKind, buyer: Account, wish: PurchaseRequest, isPaid = false): PurchaseQuote {
  const offer = sales.get(type)?.(buyer, wish, isPaid);
  if (!offer) throw new Refusal("暂不支持购买此商品");
  return offer;
}

/** Refuses a purchase whose price is higher than the one that the buyer saw. */
export function quoteAtShownPrice(type: string, buyer: Account, wish: PurchaseRequest, isPaid = false): PurchaseQuote {
  const offer = quotePurchase(type as PurchaseKind, buyer, wish, isPaid); // unknown kinds are refused
  if (!(offer.price <= Number(wish.money))) throw new Refusal("价格已变动，请重新打开后再试");
  return offer;
}
