import { appStoreCoins } from "../../../wire/pay";
import type { Account } from "../../world/accounts";
import { DiskTable } from "../../world/kept";
import { Refusal } from "../../world/Refusal";
import { creditDeposit } from "./purse";
import { parseReceipt } from "./receipts";

interface StoreGood {
  /** The store's price, in whole cents. */
  price: number;
  hand(buyer: Account): void;
}

/** Goods of the phone's store, by product id. */
export const storeGoods = new Map<string, StoreGood>();

export function registerStoreProduct(product: string, good: StoreGood) {
  if (storeGoods.has(product)) throw new Error(`Two store sales of ${product}`);
  storeGoods.set(product, good);
}

for (const { id, price, rest } of appStoreCoins) {
  const good = { price, hand: (buyer: Account) => creditDeposit(buyer, rest, "余额充值") };
  registerStoreProduct(`com.qo.vrk.iap.${id}`, good);
  registerStoreProduct(`com.qo.vrk.coin.${id}`, good);
}

const redeemed = new DiskTable<{ product: string }>("storeReceipts");

/** Delivers the product of a receipt and returns its id. A receipt that was redeemed before brings nothing. */
export function redeemReceipt(me: Account, receipt: string): string | undefined {
  const { id, uid, product } = parseReceipt(receipt);
  const good = storeGoods.get(product);
  if (uid !== me.uid) throw new Refusal("这笔购买属于另一个账号");
  if (!good) throw new Refusal("商品不存在");
  if (redeemed.get(uid, id)) return undefined;
  redeemed.put({ product }, uid, id);
  good.hand(me);
  return product;
}
