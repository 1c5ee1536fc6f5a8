import type { StatementEntry } from "../../../wire/pay";
import type { Account } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { numberToSerial } from "../../world/serials";
import { hidePacket } from "./packets";
import { bills, type StoredBill } from "./purse";

/** All bills of a user, the newest first. Reads only as many as the caller takes. */
function* billsOf({ uid }: Account) {
  for (let last: number | undefined; ; ) {
    const some = bills.before(uid, last, 100);
    yield* some;
    last = some.at(-1)?.id;
    if (!last) return;
  }
}

/** Bills about withdrawals to a bank, and their returns. */
const outside = ["cash", "cash-back"];

/** The bills that the user has not removed, or a page of them. Pages count from 1. */
export function statementOf(me: Account, kind: "all" | "cash", page = 1, size = Number.MAX_SAFE_INTEGER): StatementEntry[] {
  const found: StoredBill[] = [];
  for (const bill of billsOf(me)) {
    if (bill.hidden || (kind === "cash" && !outside.includes(bill.op))) continue;
    if (found.push(bill) >= page * size) break;
  }
  return found.slice((page - 1) * size).map(({ id, ...bill }) => ({ id: numberToSerial(id), ...bill }));
}

/** Removes a bill from the user's list. It still counts as income. */
export function removeFromStatement(me: Account, id: number) {
  const bill = bills.get(me.uid, id);
  if (bill) bills.put({ ...bill, hidden: true }, me.uid, id);
  else if (!hidePacket(me, id)) throw new Refusal("记录不存在");
}

const day = 86400;

/** The income from orders for each day since `start`, a midnight in the user's time zone. Their bills have the `type` "order". */
export function orderIncome(me: Account, start: number) {
  const days = new Map<number, number>();
  for (const { op, money, dateline, _reason } of billsOf(me)) {
    if (dateline < start) break;
    if (op !== "income" || _reason?.type !== "order") continue;
    // Stores noon as the time of each day, because daylight saving time could move midnight to another day.
    const noon = start + Math.floor((dateline - start) / day) * day + day / 2;
    days.set(noon, (days.get(noon) ?? 0) + money);
  }
  return [...days].map(([date, income]) => ({ date, income }));
}
