import { formatDate } from "../../../base/words/times";
import { R } from "../R";
import type { Mall, TitleOffer } from "../vipApi";
import { isSoldByAppStore } from "./isSoldByAppStore";
import type { TitlePurchaseMode } from "./TitlesModel";

const day = 86_400;
/** How long an expired title can still be renewed, in seconds. */
const grace = 30 * day;
/** The usual price of a renewal, in tenths of the full price. */
const usual = 6;

function renewal(end: number, days: number, tenths: number): string[] {
  const until = R.string("title_valid_to", formatDate(end).slice(0, 10).replaceAll("-0", "-"));
  return days > 0 && tenths && !isSoldByAppStore() ? [until, R.string("title_renew_discount_notice", days, tenths)] : [until];
}

/** The texts on the chosen title's card: how long it is valid, and what is cheaper now. Times are in seconds. */
export function titleNotices(offer: TitleOffer, mode: TitlePurchaseMode, sale: Mall["sale"], now: number): string[] {
  const tenths = offer.fullPrice > 0 ? Math.round((offer.price / offer.fullPrice) * 10) : 0;
  const isOnSale = sale && offer.bonus <= 0;
  if (isOnSale && offer.renewsInSale) return renewal(offer.end, sale.end && Math.ceil((sale.end + grace - now) / day), tenths);
  if (isOnSale) return tenths && !isSoldByAppStore() ? [R.string("title_new_discount_notice", tenths)] : [];
  return mode === "renew" ? renewal(offer.end, Math.trunc((offer.end + grace - now) / day), usual) : [];
}
