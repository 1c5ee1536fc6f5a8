import type { Purchase } from "../../../base/managers";
import { priceText } from "../../../base/words/figures";
import { type BagItem, type Grade, gradeOf, keyOf } from "../../../kit/bag/BagItem";
import { openBoxes } from "../../../kit/bag/bagApi";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { dueOf } from "../../../kit/pay/dueOf";
import { payWithFallback } from "../../../kit/pay/payWithFallback";
import type { GiftPlace } from "../GiftSheetModel";
import type { KeyCoupon } from "../giftApi";
import { R } from "../R";

const keyNames = { copper: "bronze_key", silver: "silver_key", gold: "golden_key" } as const;

interface Lack {
  item: BagItem;
  grade: Grade;
  /** So many boxes are to be opened, and so many keys are missing. */
  count: number;
  keys: number;
  coupon: KeyCoupon | undefined;
  rid: number;
}

/** The missing keys. The service opens the boxes with them. */
const keysFor = ({ item, grade, count, keys, coupon, rid }: Lack): Purchase => ({
  type: "shop-buy",
  money: item.keyPrice * keys,
  params: {
    num: keys,
    cid: keyOf(item),
    price: item.keyPrice,
    type: grade,
    opennum: count,
    rid,
    coupon_id: coupon?.id ?? 0,
    duction_money: coupon?.off ?? 0,
    version: 1,
  },
});

/** Opens boxes, with keys that are bought on the spot where some are missing. What comes out is pushed, so the sheet goes. */
export async function openFromBag(item: BagItem, count: number, { offer, room, life, close }: GiftPlace) {
  const grade = gradeOf(item);
  const keys = count - item.keys;
  const rid = room?.rid ?? 0;
  if (!grade || item.boxes < count || (keys > 0 && item.type !== "box")) {
    throw new Error(R.string("cant_open_box_for_the_moment"));
  }
  if (keys <= 0) {
    await openBoxes(grade, count, rid);
    return close();
  }
  const purchase = keysFor({ item, grade, count, keys, coupon: offer.value?.keyCoupons.get(keyOf(item)), rid });
  const due = dueOf(purchase);
  const wish = R.string("gift_buy") + keys + R.string("gift_one") + R.string(keyNames[grade]) + R.string("are_you_sure_to_buy");
  const text = `${wish} ${R.string("gift_sum")}${priceText(due)}`;
  if (!(await ConfirmDialog.show({ title: R.string("gift_hint"), text }))) return;
  if (await payWithFallback(purchase, (offer.value?.balance ?? 0) >= due, life)) close();
}
