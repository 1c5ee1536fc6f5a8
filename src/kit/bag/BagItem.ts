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

/** Something in the user's bag, as every page that shows the bag reads it. */
export interface BagItem {
  id: Serial;
  cid: number;
  type: BagEntry["type"] | undefined;
  name: string;
  /** A path in the storage. */
  image: string;
  count: number;
  /** So many can be used at once. */
  most: number;
  /** In whole cents. */
  price: number;
  /** In days, before its first use; 0: for ever. */
  period: number;
  /** In seconds. A coupon's time begins with its arrival; `end` 0: never. */
  begin: number;
  end: number;
  isUsed: boolean;
  isWorn: boolean;
  /** It serves only who has the title already. */
  renews: boolean;
  /** What it is good for. */
  extName: string;
  couponType: CouponType | undefined;
  onlyNew: boolean;
  /** What a coupon takes off, in whole cents. */
  off: number;
  /** Of boxes and keys: the picture of the best that may come out, a key's price in whole cents, and how many there are. */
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

/** By their cid: three boxes, and in the same order their keys. */
const grades: Record<number, BoxGrade> = { 2: "copper", 3: "silver", 4: "gold", 5: "copper", 6: "silver", 7: "gold" };
export const gradeOf = ({ cid }: Pick<BagItem, "cid">): BoxGrade | undefined => grades[cid];
export const boxKeyCid = ({ cid }: Pick<BagItem, "cid">) => (cid > 4 ? cid : cid + 3);
