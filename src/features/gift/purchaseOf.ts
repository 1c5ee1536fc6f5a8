import type { Purchase } from "../../base/managers";
import type { Gift } from "./giftApi";
import type { Receivers } from "./Receivers";

interface Choice {
  gift: Gift;
  /** For each receiver. */
  count: number;
  receivers: Pick<Receivers, "uids" | "positions">;
  rid: number;
  /** The giver's seat, or -1. */
  position: number;
}

/** All of them at once: what the bag cannot cover is bought, and the bag stays as it is. */
export const isHeld = ({ stock }: Gift, total: number) => stock !== undefined && stock.count >= total;

/** `money` is the full price, also of what lies in the bag: the service takes off what the user need not pay. */
export function purchaseOf({ gift, count, receivers: { uids, positions }, rid, position }: Choice): Purchase {
  const total = count * uids.length;
  const stock = isHeld(gift, total) ? gift.stock : undefined;
  return {
    type: "package",
    money: gift.price * total,
    params: {
      rid,
      uids: uids.join(),
      positions: positions.join(),
      position,
      giftId: gift.id,
      giftNum: count,
      price: gift.price,
      cid: stock?.cid ?? 0,
      ctype: stock ? "gift" : "",
      duction_money: 0,
      version: 1,
      num: total,
    },
  };
}
