import type { IncomeKind } from "../../../wire/earnings";
import { type Account, accounts } from "../../world/accounts";
import { persistentMap } from "../../world/kept";
import { Refusal } from "../../world/Refusal";
import { guildOf } from "./guilds";
import { payeeOf, payeeState } from "./payees";
import { addStatementEntry } from "./purse";

/** `min` and `rate_min` in whole cents, `rate` in ten-millionths. */
export const withdrawalTerms = { min: 10_000, rate: 600_000, rate_min: 200 };

/** The two kinds of income: the account's field, and the fields of a bill. */
const incomes = {
  cash: { sum: "cash", used: "_use_c", came: "_in_c" },
  cash_b: { sum: "charm", used: "_use_c_b", came: "_in_c_b" },
} as const satisfies Record<IncomeKind, object>;

/** The latest withdrawal of each account, which its bank may still return. */
const underway = persistentMap<number, { from: IncomeKind; money: number }>("withdrawals");

export function withdrawIncome(me: Account, money: number, name: string, from: IncomeKind) {
  const { sum, used } = incomes[from];
  if (payeeState(me) !== 3 || name !== payeeOf(me).name) throw new Refusal("请先完成提现设置");
  if (money < withdrawalTerms.min) throw new Refusal(`提现金额不能少于${withdrawalTerms.min / 100}元`);
  if (me[sum] < money) throw new Refusal("可提现余额不足");
  me[sum] -= money;
  underway.set(me.uid, { from, money });
  addStatementEntry(me, "cash", money, `提现到${payeeOf(me).bankname}`, { [used]: money });
}

/** Returns the latest withdrawal, because the bank did not find the receiver. */
export function returnWithdrawal(me: Account) {
  const last = underway.get(me.uid);
  if (!last) return;
  const { sum, came } = incomes[last.from];
  underway.delete(me.uid);
  me[sum] += last.money;
  addStatementEntry(me, "cash-back", last.money, "银行退回提现", { [came]: last.money });
}

/** Gives all income of one kind to the head of the user's guild. */
export function collectIncomeForGuild(me: Account, from: IncomeKind) {
  const { sum, used, came } = incomes[from];
  const guild = guildOf(me);
  const head = accounts.get(guild?.head ?? 0);
  const money = me[sum];
  if (!guild || !head || head === me) throw new Refusal("你还没有加入公会");
  if (!money) throw new Refusal("没有可归集的收益");
  me[sum] = 0;
  head[sum] += money;
  addStatementEntry(me, "collect", money, `归集到${guild.name}`, { [used]: money });
  addStatementEntry(head, "collect", money, `${me.name}的归集`, { type: "collect_in", [came]: money });
}
