import { askWhole } from "../../../base/ask";
import { toInt } from "../../../base/read";

/** All sums of the account, as the account itself keeps them. */
export async function askSums(signal: AbortSignal) {
  const { money, money_order, money_cash, money_cash_b, money_debts } = await askWhole("account/money/", {
    query: { type: "all", v: 1 },
    signal,
  });
  return {
    money: toInt(money),
    money_order: toInt(money_order),
    money_cash: toInt(money_cash),
    money_cash_b: toInt(money_cash_b),
    money_debts: toInt(money_debts),
  };
}
