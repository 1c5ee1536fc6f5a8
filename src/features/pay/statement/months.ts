import { clock } from "../../../base/clock";
import { R } from "./R";
import type { DayIncome } from "./statementApi";

export interface MonthSum {
  title: string;
  total: number;
  days: DayIncome[];
}

/** The start of a month in this phone's time zone, in seconds. */
const startOfMonth = (ago: number, now = new Date(clock.now)) =>
  new Date(now.getFullYear(), now.getMonth() - ago, 1).getTime() / 1000;

export const startOfLastMonth = () => startOfMonth(1);

/** This month and the last one, each with its days. */
export function monthlyIncomeOf(days: DayIncome[]): MonthSum[] {
  if (!days.length) return [];
  return ([0, 1] as const).map((ago) => {
    const own = days.filter(({ date }) => date >= startOfMonth(ago) && date < startOfMonth(ago - 1));
    return {
      title: R.string(ago ? "income_last_month" : "income_this_month"),
      total: own.reduce((sum, { income }) => sum + income, 0),
      days: own,
    };
  });
}
