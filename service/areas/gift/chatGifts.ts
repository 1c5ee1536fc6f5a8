/*
 * Sells gifts that are sent in a private chat. The receiver, the count and the price are settled
 * first; what pays from the bag is used up only when the purchase is fulfilled. A box is drawn at
 * that moment too, and each kind of prize is then sent as a gift of its own.
 */
import { accounts, isClosed } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { requireGift } from "../bag/giftCatalog";
import { countPaidMessage } from "../chat/countPaidMessage";
import { mayReach } from "../chat/rules";
import { noteWritten } from "../chat/written";
import { registerSale } from "../pay/sales";
import { drawGiftContents, parseGiftCount, priceFor, rewardSpending } from "./gifts";
import { giveInChat } from "./giveInChat";
import { gradeOfGift } from "./luck";

registerSale("chat-gift", (giver, wish, isPaid) => {
  const who = accounts.get(Number(wish.to));
  if (!who || who === giver || isClosed(who) || !mayReach(giver, who.uid)) throw new Refusal("无法赠送给该用户");
  const good = requireGift(wish.giftId);
  const count = parseGiftCount(wish.giftNum);
  const { price, off, use } = priceFor(giver, good, count, wish);
  if (!isPaid) countPaidMessage(giver.uid, who.uid);
  return {
    price,
    subject: `赠送 ${good.name} x${count}`,
    fulfill() {
      use();
      noteWritten(giver.uid, who.uid);
      for (const [thing, number] of drawGiftContents(good, count)) {
        giveInChat(giver.uid, who.uid, thing, number, { boxType: gradeOfGift(good), off });
      }
      // Counts the price after the discount, so a gift paid from the bag comes to 0 and earns
      // nothing.
      rewardSpending(giver, price);
    },
  };
});
