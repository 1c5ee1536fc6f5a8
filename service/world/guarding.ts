/*
 * Offers a term of guarding for sale: it checks the person, works out level and price, and leaves
 * the handing over to `hand`.
 */
import { accounts } from "./accounts";
import { guardNames } from "./commodities";
import { earn } from "./gifts";
import { levelIn, priceOfGuard } from "./guardPrices";
import { guard } from "./guards";
import { sale } from "./money/sales";
import { Refusal } from "./Refusal";
import { relations } from "./relations";

/** To be somebody's guard for one more term. */
sale("defend", (me, { defend, to, cid }) => {
  const who = accounts.get(Number(to));
  if (!who || who === me || who.deleted >= 2 || relations.isApart(me.uid, who.uid)) throw new Refusal("无法守护该用户");
  const level = levelIn(defend);
  const name = guardNames.defend[level - 1] ?? "";
  const { full, price, use } = priceOfGuard(me, "defend", level, cid);
  return {
    price,
    subject: `成为 ${who.name} 的${name}`,
    // The guard is recorded and the earning booked only here. The buyer is quoted `price`, but the
    // guarded person's earning is based on `full`.
    hand() {
      use();
      guard(who.uid, me.uid, level);
      earn(who, { name, price: full }, 1);
    },
  };
});
