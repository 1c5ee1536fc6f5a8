/*
 * Opens boxes from the bag with the keys at hand, or asks the user to buy the missing ones.
 * Impossible requests are thrown as errors before anything is asked or paid. The sheet closes only
 * after success, so a refusal or a failed payment leaves it open.
 */
import { priceText } from "../../../base/words/figures";
import { type BagItem, boxGradeOf, boxKeyCid } from "../../../kit/bag/BagItem";
import { openBoxes } from "../../../kit/bag/bagApi";
import { boxKeyName, closedBoxText, missingKeysPurchase, noBoxesText } from "../../../kit/bag/missingKeysPurchase";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { amountDue } from "../../../kit/pay/amountDue";
import { payWithFallback } from "../../../kit/pay/payWithFallback";
import type { GiftSheetContext } from "../GiftSheetModel";
import { R } from "../R";

/** Opens boxes, and buys missing keys first. The prizes arrive as a push message, so the sheet closes. */
export async function openBoxesFromBag(item: BagItem, count: number, { offer, room, life, close }: GiftSheetContext) {
  const grade = boxGradeOf(item);
  // Zero or less means that there are enough keys: 5 boxes with 3 keys lack 2.
  const keys = count - item.keys;
  const rid = room?.rid ?? 0;
  // Missing keys can be bought only from a box item; a selected key item must already cover the
  // count.
  if (!grade || (keys > 0 && item.type !== "box")) throw new Error(closedBoxText());
  if (item.boxes < count) throw new Error(noBoxesText());
  if (keys <= 0) {
    await openBoxes(grade, count, rid);
    return close();
  }
  const coupon = offer.value?.keyCoupons.get(boxKeyCid(item));
  // The purchase carries `count` as well as `keys`, and `openBoxes` is not called after it.
  const purchase = missingKeysPurchase({ of: item, count, keys, price: item.keyPrice, coupon, rid });
  const due = amountDue(purchase);
  const wish = R.string("gift_buy") + keys + R.string("gift_one") + boxKeyName(item) + R.string("are_you_sure_to_buy");
  const text = `${wish} ${R.string("gift_sum")}${priceText(due)}`;
  if (!(await ConfirmDialog.show({ title: R.string("gift_hint"), text }))) return;
  // The balance is compared with the amount due, the same one that the dialog showed.
  if (await payWithFallback(purchase, (offer.value?.balance ?? 0) >= due, life)) close();
}
