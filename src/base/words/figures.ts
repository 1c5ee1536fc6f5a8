import { Util } from "../phone/Util";

/** "6.00元" */
export const priceText = (cents: number) => (cents / 100).toFixed(2) + Util.coin;

/** The value of a coupon in coins. From one coin on it has no decimals. */
export const couponCoins = (cents: number) => (cents >= 100 ? Math.trunc(cents / 100) : cents / 100 || "0.0");

/** "123·456·789" */
export const uidToString = (uid: string | number) => `${uid}`.match(/.{1,3}/g)?.join("·") ?? "";

/** Parses a typed amount into cents. Undefined if it is not between these limits. */
export function parseCents(text: string, least: number, most: number): number | undefined {
  const [, yuan, cents = ""] = /^(\d{1,12})(?:\.(\d{0,2}))?$/.exec(text.trim()) ?? [];
  const sum = Number(yuan) * 100 + Number(cents.padEnd(2, "0"));
  return sum >= least && sum <= most ? sum : undefined;
}
