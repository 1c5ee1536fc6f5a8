import { accountRelations } from "../../world/accountRelations";
import { accounts, isClosed } from "../../world/accounts";
import { quoteUserText } from "../../world/quoteUserText";
import { Refusal } from "../../world/Refusal";
import { guardNames } from "../bag/commodities";
import { sendMessage } from "../chat/messages";
import { creditGiftIncome } from "../pay/purse";
import { registerSale } from "../pay/sales";
import { parseGuardLevel, priceOfGuard } from "./guardPrices";
import { addGuardTerm } from "./guards";

/** Sells the place as a user's guard, for one more term. */
registerSale("defend", (me, { defend, to, cid }) => {
  const who = accounts.get(Number(to));
  if (!who || who === me || isClosed(who) || accountRelations.isEitherBlocked(me.uid, who.uid))
    throw new Refusal("无法守护该用户");
  const level = parseGuardLevel(defend);
  const name = guardNames.defend[level - 1] ?? "";
  const { worth, price, use } = priceOfGuard(me, "defend", level, cid);
  return {
    price,
    subject: `成为 ${who.name} 的${name}`,
    fulfill() {
      use();
      addGuardTerm(who.uid, me.uid, level);
      creditGiftIncome(who, { name, price: worth }, 1);
      sendMessage(me.uid, who.uid, {
        type: "info",
        content: `${quoteUserText(me.name)}成为了${quoteUserText(who.name)}的${name}`,
      });
    },
  };
});
