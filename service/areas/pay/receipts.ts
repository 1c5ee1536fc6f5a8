import { createHmac, randomBytes, timingSafeEqual } from "node:crypto";
import { persistentMap, withoutRollback } from "../../world/kept";
import { Refusal } from "../../world/Refusal";

/** A purchase in the phone's store. Only its buyer can redeem it. */
export interface StorePurchase {
  id: number;
  uid: number;
  product: string;
}

const made = persistentMap<string, string>("storeKey");

/** The key that signs receipts: from the environment, or a stored random one. Never sent to clients. */
function key(): string {
  const known = process.env.QUORIN_STORE_KEY || made.get("receipts");
  if (known) return known;
  const fresh = randomBytes(32).toString("base64url");
  withoutRollback(() => made.set("receipts", fresh));
  return fresh;
}

const seal = (facts: string) => createHmac("sha256", key()).update(facts).digest("base64url");

export function receiptFor({ id, uid, product }: StorePurchase): string {
  const facts = Buffer.from(JSON.stringify({ id, uid, product })).toString("base64url");
  return `${facts}.${seal(facts)}`;
}

export function parseReceipt(receipt: string): StorePurchase {
  const [facts = "", given = ""] = receipt.split(".");
  const [right, sent] = [Buffer.from(seal(facts)), Buffer.from(given)];
  if (right.length !== sent.length || !timingSafeEqual(right, sent)) throw new Refusal("购买凭证无效");
  return JSON.parse(Buffer.from(facts, "base64url").toString());
}
