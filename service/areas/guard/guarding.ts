import { accounts, isClosed } from "../../world/accounts";
import { quoted } from "../../world/quoted";
import { Refusal } from "../../world/Refusal";
import { relations } from "../../world/relations";
import { guardNames } from "../bag/commodities";
import { sendMessage } from "../chat/messages";
import { earn } from "../pay/purse";
import { sale } from "../pay/sales";
import { levelIn, priceOfGuard } from "./guardPrices";
import { guard } from "./guards";

/** To be somebody's guard for one more term. */
sale("defend", (me, { defend, to, cid }) => {
  const who = accounts.get(Number(to));
  if (!who || who === me || isClosed(who) || relations.isApart(me.uid, who.uid)) throw new Refusal("无法守护该用户");
  const level = levelIn(defend);
  const name = guardNames.defend[level - 1] ?? "";
  const { worth, price, use } = priceOfGuard(me, "defend", level, cid);
  return {
    price,
    subject: `成为 ${who.name} 的${name}`,
    hand() {
      use();
      guard(who.uid, me.uid, level);
      earn(who, { name, price: worth }, 1);
      sendMessage(me.uid, who.uid, { type: "info", content: `${quoted(me.name)}成为了${quoted(who.name)}的${name}` });
    },
  };
});
