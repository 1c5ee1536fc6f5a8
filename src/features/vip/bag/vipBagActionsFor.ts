import type { BagEntry } from "../../../../wire/gifts";
import { formatDate } from "../../../base/words/times";
import type { BagItem } from "../../../kit/bag/BagItem";
import { couponText, titleCouponText } from "../../../kit/bag/couponText";
import { R } from "../R";

export type VipBagAction = "send" | "use" | "wear" | "takeOff" | "go";

/** The bar below the bag: what the chosen thing is for, and what can be done with it. */
export interface VipBagActions {
  text?: string;
  /** A second, smaller text. */
  note?: string;
  /** The user chooses how many. */
  isCounted?: boolean;
  /** From left to right. The last one is what most users want. */
  acts: VipBagAction[];
}

const until = (end: number) => (end > 0 ? R.string("valid_util", formatDate(end)) : R.string("valid_forever"));

function coupon(item: BagItem): VipBagActions {
  const { begin, end } = item;
  const note = end > 0 ? R.string("valid_from_to", formatDate(begin), formatDate(end)) : R.string("valid_forever");
  return { text: couponText(item), note, acts: ["go"] };
}

/** Something to wear. Its time begins with the first use, after which it cannot be given away. */
function wearable({ isUsed, isWorn, period, end }: BagItem): VipBagActions {
  if (isUsed) return { text: until(end), acts: [isWorn ? "takeOff" : "wear"] };
  return { text: period > 0 ? R.string("valid_remain", period) : R.string("valid_forever"), acts: ["send", "use"] };
}

const feet: { [Type in BagEntry["type"]]?: (item: BagItem) => VipBagActions } = {
  gift: ({ name }) => ({ text: R.string("gift_desc", name), acts: [] }),
  defend: ({ name }) => ({ text: R.string("defend_desc", name), acts: [] }),
  "radio-defend": ({ name }) => ({ text: R.string("radio_defend_desc", name), acts: [] }),
  title: (item) => ({
    note: item.renews ? titleCouponText(item) : R.string("title_desc", item.name),
    isCounted: true,
    acts: ["send", "use"],
  }),
  exp: () => ({ isCounted: true, acts: ["use"] }),
  coupon,
  header: wearable,
  mounts: wearable,
};

/** Undefined for boxes and keys, which have a panel of their own. */
export const vipBagActionsFor = (item: BagItem): VipBagActions | undefined => item.type && feet[item.type]?.(item);
