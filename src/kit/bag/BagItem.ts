import {
  type BagEntry,
  type BoxGrade,
  type CouponType,
  commodityTypes,
  couponTypes,
  type GiftBagEntry,
  type MallBagEntry,
} from "../../../wire/gifts";
import type { UnknownFields } from "../../../wire/replies";
import type { Serial } from "../../../wire/requestSchema";
import { oneOf, toInt, toSerial, toText } from "../../base/read";

/** An item in the user's bag, as read by all pages that show the bag. */
export interface BagItem {
  id: Serial;
  cid: number;
  type: BagEntry["type"] | undefined;
  name: string;
  /** Path of the picture in the service's storage. */
  image: string;
  count: number;
  /** How many can be used at once. */
  most: number;
  /** In whole cents. */
  price: number;
  /** How long the item lasts after its first use, in days. 0: forever. */
  period: number;
  /** When the item becomes usable and when it expires, in unix seconds. `end` 0: never. */
  begin: number;
  end: number;
  isUsed: boolean;
  isWorn: boolean;
  /** Whether a card or coupon only extends a title that the user already has. */
  renews: boolean;
  /** Name of the gift, guard or title that a coupon or card is for. */
  extName: string;
  couponType: CouponType | undefined;
  onlyNew: boolean;
  /** How much a coupon takes off, in whole cents. */
  off: number;
  /** For boxes and keys: the best prize's picture, a key's price in whole cents, and how many the user has of both. */
  prize: string;
  keyPrice: number;
  boxes: number;
  keys: number;
}

export const readBagItem = (entry: UnknownFields<GiftBagEntry & MallBagEntry>): BagItem => ({
  id: toSerial(entry.id),
  cid: toInt(entry.cid),
  type: oneOf(commodityTypes, entry.type),
  name: toText(entry.name),
  image: toText(entry.image),
  count: toInt(entry.num),
  most: toInt(entry.maxNum),
  price: toInt(entry.price),
  period: toInt(entry.period),
  begin: toInt(entry.dateline),
  end: toInt(entry.period_end),
  isUsed: toInt(entry.used) !== 0,
  isWorn: toInt(entry.in_use) !== 0,
  renews: toInt(entry.is_continue) !== 0,
  extName: toText(entry.ext_name),
  couponType: oneOf(couponTypes, entry.coupon_type),
  onlyNew: toInt(entry.only_newpay) !== 0,
  off: toInt(entry.duction_money),
  prize: toText(entry.giftImage),
  keyPrice: toInt(entry.keyPrice) * 100,
  boxes: toInt(entry.boxNum),
  keys: toInt(entry.keyNum),
});

/** Grade by `cid`: three boxes, then their keys in the same order. */
const grades: Record<number, BoxGrade> = { 2: "copper", 3: "silver", 4: "gold", 5: "copper", 6: "silver", 7: "gold" };
export const boxGradeOf = ({ cid }: Pick<BagItem, "cid">): BoxGrade | undefined => grades[cid];
export const boxKeyCid = ({ cid }: Pick<BagItem, "cid">) => (cid > 4 ? cid : cid + 3);
