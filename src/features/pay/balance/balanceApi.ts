import { toInt, toObject, toText } from "../../../base/read";
import { askReply } from "../../../base/requests/ask";

/** Where income can be withdrawn to: a web page, or the account that the user works for. */
export interface WithdrawalTargets {
  url: string;
  parent: { uid: number; name: string };
}

/** Loads all sums of the account, under its own field names, and the targets for withdrawals. */
export async function loadAccountSums(signal: AbortSignal) {
  const { money, money_order, money_cash, money_cash_b, money_debts, cash_url, parent } = await askReply("account/money/", {
    query: { type: "all", v: 1 },
    signal,
  });
  const sums = {
    money: toInt(money),
    money_order: toInt(money_order),
    money_cash: toInt(money_cash),
    money_cash_b: toInt(money_cash_b),
    money_debts: toInt(money_debts),
  };
  const { uid, name } = toObject(parent);
  const ways: WithdrawalTargets = { url: toText(cash_url).trim(), parent: { uid: toInt(uid), name: toText(name) } };
  return { sums, ways };
}
