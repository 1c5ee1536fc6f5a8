import type { BagEntry } from "../../../../wire/gifts";
import { formatDate } from "../../../base/words/times";
import type { BagItem } from "../../../kit/bag/BagItem";
import { couponText, titleCouponText } from "../../../kit/bag/couponText";
import { R } from "../R";

export type GiftBagAction = "give" | "use" | "wear" | "takeOff" | "openOne" | "open";

/** The footer of the bag: the use of the chosen item, and the actions for it. */
export interface GiftBagActions {
  text?: string;
  /** A second, smaller line. */
  note?: string;
  /** Whether the user can choose a number. */
  isCounted?: boolean;
  /** The buttons from left to right. The last one is used most. */
  acts: GiftBagAction[];
}

function coupon(item: BagItem): GiftBagActions {
  const end = R.string("gift_validity") + formatDate(item.end) + R.string("gift_invalid");
  return { text: couponText(item), note: item.end > 0 ? end : R.string("permanent_validity"), acts: [] };
}

/** The footer for something to wear. Its validity starts with the first use, after which it can't be given away. */
function wearable({ isUsed, isWorn, period, end }: BagItem): GiftBagActions {
  const forEver = R.string("permanent_validity");
  const validity = R.string("gift_validity");
  if (!isUsed) return { text: period > 0 ? `${validity} ${period} ${R.string("gift_day")}` : forEver, acts: ["give", "use"] };
  if (isWorn) return { text: end > 0 ? formatDate(end) + R.string("gift_invalid") : forEver, acts: ["takeOff"] };
  return { text: end > 0 ? `${validity} ${formatDate(end)} ${R.string("gift_invalid")}` : forEver, acts: ["wear"] };
}

const title = (item: BagItem): GiftBagActions => ({ text: titleCouponText(item), acts: ["give", "use"] });

const usedElsewhere =
  (place: "reward_give" | "buy_to_anyone" | "buy_in_radio") =>
  ({ name }: BagItem): GiftBagActions => ({ text: R.string(place) + name + R.string("derect_use"), acts: [] });

const box = (): GiftBagActions => ({ isCounted: true, acts: ["openOne", "open"] });

const feet: { [Type in BagEntry["type"]]?: (item: BagItem) => GiftBagActions } = {
  gift: usedElsewhere("reward_give"),
  defend: usedElsewhere("buy_to_anyone"),
  "radio-defend": usedElsewhere("buy_in_radio"),
  title,
  exp: () => ({ isCounted: true, acts: ["use"] }),
  coupon,
  header: wearable,
  mounts: wearable,
  box,
  key: box,
};

export const giftBagActionsFor = (item: BagItem): GiftBagActions => (item.type && feet[item.type]?.(item)) ?? { acts: [] };
