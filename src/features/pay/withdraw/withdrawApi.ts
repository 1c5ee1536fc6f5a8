import type { IncomeKind, Payee } from "../../../../wire/earnings";
import { toInt, toObject, toText } from "../../../base/read";
import { ask } from "../../../base/requests/ask";
import { askIdempotent, askWithRetry, findLostRequest } from "../../../base/requests/askIdempotent";
import { formerRequestName, requestName } from "../../../base/requests/requestName";

/** Loads the bank card, the owner's name and number from his identity check, and the state of the review. */
export async function loadBankCard(signal: AbortSignal) {
  const sent = toObject(await ask("account/bankcard", { query: { v: 3 }, signal }));
  const card: Payee = {
    name: toText(sent.name),
    bankname: toText(sent.bankname),
    banknum: toText(sent.banknum),
    bankprov: toText(sent.bankprov),
    bankcity: toText(sent.bankcity),
    bankposition: toText(sent.bankposition),
    alicard: toText(sent.alicard),
  };
  return { card, owner: toText(sent.cardname), papers: toText(sent.cardnum), state: toInt(sent.state) };
}

export const saveBankCard = ({ bankprov, bankcity, ...card }: Payee) =>
  ask("account/bankcardset", { query: { v: 4 }, form: { ...card, bankcity: `${bankprov},${bankcity}` } });

/** Loads the conditions for a withdrawal. Sums are in whole cents, `rate` is in ten-millionths of the sum. */
export async function loadWithdrawalTerms(from: IncomeKind, signal: AbortSignal) {
  const sent = toObject(await ask("account/bankcash", { signal }));
  return {
    money: toInt(from === "cash_b" ? sent.money_cash_b : sent.money_cash),
    min: toInt(sent.min),
    rate: toInt(sent.rate),
    leastFee: toInt(sent.rate_min),
    bankname: toText(sent.bankname),
    banknum: toText(sent.banknum),
    name: toText(sent.name),
    alicard: toText(sent.alicard),
  };
}
export type WithdrawalTerms = Awaited<ReturnType<typeof loadWithdrawalTerms>>;

const sumOf = (money: number, from: IncomeKind) => [requestName`cash ${money} ${from}`, formerRequestName(`${money} ${from}`)];
export const withdrawIncome = (money: number, name: string, from: IncomeKind) =>
  askIdempotent(
    "pay/bankcash",
    { money, name, cash_from: from },
    { about: sumOf(money, from), spent: { op: from, cents: money } },
  );
/** Finds a withdrawal whose response was lost: the sum may be on its way already. */
export const findLostWithdrawal = (money: number, from: IncomeKind) => findLostRequest("pay/bankcash", sumOf(money, from));

/** Hands all income over to the account that the user works for. Each tap is a request of its own, as more may have come. */
export const handOverIncome = (from: IncomeKind) => askWithRetry("pay/pooling", { cash_from: from });
