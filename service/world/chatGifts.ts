/*
 * Registers the sale of a gift between two accounts in a chat. The handler looks up the receiver,
 * the gift and the count and refuses by throwing, then returns the price, a subject and `hand`,
 * which holds the whole delivery. For each item in the gift's content, `hand` credits the
 * receiver, records the item and leaves a chat line.
 */
import { sendMessage } from "../im/messages";
import { mayReach } from "../im/rules";
import { type Account, accounts } from "./accounts";
import { fillsScreen, giftArchive } from "./giftArchives";
import { contentOf, countIn, dropBoxes, earn, giftOf, priceFor } from "./gifts";
import type { Good } from "./goods";
import { gradeOfGift } from "./luck";
import { sale } from "./money/sales";
import { Refusal } from "./Refusal";
import { receive } from "./received";
import { noteWritten } from "./written";

/** The one line that a gift leaves in a chat, on both sides. Nobody else can write such a line. */
function tell(giver: Account, who: Account, good: Good, num: number, boxType: string | undefined) {
  const extra = {
    type: "gift",
    giftId: good.id,
    giftName: good.name,
    giftNum: num,
    giftType: fillsScreen(good) ? "fullscreen" : "normal",
    giftSize: giftArchive(good).length,
    giftWithEnd: 0,
    ...(boxType && { boxType }),
  };
  sendMessage(giver.uid, who.uid, { content: `[礼物] ${good.name} x${num}`, extra: JSON.stringify(extra) });
}

/** A gift from person to person. */
sale("chat-gift", (giver, wish) => {
  const who = accounts.get(Number(wish.to));
  // A missing `to` becomes NaN, which matches no account, so it gets the same refusal as a gift to
  // oneself.
  if (!who || who === giver || !mayReach(giver, who.uid)) throw new Refusal("无法赠送给该用户");
  const good = giftOf(wish.giftId);
  const count = countIn(wish.giftNum);
  const { price, use } = priceFor(giver, good, count, wish);
  return {
    price,
    subject: `赠送 ${good.name} x${count}`,
    hand() {
      use();
      noteWritten(giver.uid, who.uid);
      for (const [thing, number] of contentOf(good, count)) {
        earn(who, thing, number);
        receive(who.uid, thing.id, number);
        // The grade comes from the bought `good`, not from the `thing` inside it.
        tell(giver, who, thing, number, gradeOfGift(good));
      }
      dropBoxes(giver, price);
    },
  };
});
