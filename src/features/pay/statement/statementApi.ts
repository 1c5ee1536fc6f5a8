import { envelopeDirections, type PendingEnvelope, type StatementEntry } from "../../../../wire/pay";
import type { Untrusted } from "../../../../wire/replies";
import type { Serial } from "../../../../wire/requestSchema";
import { oneOf, toBool, toDouble, toInt, toItems, toObject, toSerial, toText } from "../../../base/read";
import { ask, askReply } from "../../../base/requests/ask";
import type { PageOf } from "../../../kit/lists/PagedList";
import { readOp, type SignedAmount, statementAmountsOf, statementLabelOf } from "./billText";
import { R } from "./R";

/** One row of any list. The service identifies it by its `id` and `dateline`. */
export interface StatementLine {
  id: Serial;
  dateline: number;
  title: string;
  note: string;
  amounts: SignedAmount[];
}

/** A red envelope whose money is locked: its receiver can return it, its sender can release it. */
export interface EnvelopeLine extends StatementLine {
  isMine: boolean;
}

/** Loads a page. Many services ignore `page`, and send the whole list at once. */
export async function loadBills(type: "all" | "cash", page: number, signal: AbortSignal): Promise<PageOf<StatementLine>> {
  const { data, more } = await askReply("account/money/", { query: { type, v: 1, page }, signal });
  const rows = toItems(data as Untrusted<StatementEntry[]> | undefined, (bill) => {
    const kind = { op: readOp(bill.op), money: toDouble(bill.money), reason: toObject(bill._reason as unknown) };
    const facts = { id: toSerial(bill.id), dateline: toInt(bill.dateline), title: toText(bill.subject) };
    return { ...facts, note: statementLabelOf(kind).label, amounts: statementAmountsOf(kind) };
  });
  return { rows, more: toBool(more) };
}

export async function loadPendingEnvelopes(signal: AbortSignal): Promise<PageOf<EnvelopeLine>> {
  const sent = (await ask("account/money/", { query: { type: "package", v: 1 }, signal })) as
    | Untrusted<PendingEnvelope[]>
    | undefined;
  const rows = toItems(sent, ({ id, dateline, type, money, uname, toname }): EnvelopeLine => {
    const cents = toInt(money);
    const way = oneOf(envelopeDirections, type);
    const isMine = way !== "income";
    const sign = !isMine ? "+" : way === "consume" ? "-" : "";
    return {
      id: toSerial(id),
      dateline: toInt(dateline),
      title: isMine ? R.string("packet_to", toText(toname)) : R.string("packet_from", toText(uname)),
      note: R.string("packet_locked"),
      amounts: cents ? [{ sign, cents, inCharm: false }] : [],
      isMine,
    };
  });
  return { rows, more: false };
}

export const removeLine = ({ id, dateline }: StatementLine) =>
  ask("account/moneyLogRemove/", { form: { id: id || "0", dateline } });

export const settleEnvelope = ({ id, isMine }: EnvelopeLine) =>
  ask(isMine ? "money/confirm/" : "money/cancel/", { form: { id: id || "0" } });

/** The income from completed orders on one day. */
export interface DayIncome {
  date: number;
  income: number;
}

/** Loads the income since a time, oldest day first. */
export async function loadIncome(start: number, signal: AbortSignal): Promise<DayIncome[]> {
  const days = toItems(await ask("order/ordersum", { form: { start }, signal }), ({ date, income }) => ({
    date: toInt(date),
    income: toInt(income),
  }));
  return days.filter(({ date }) => date > 0).sort((a, b) => a.date - b.date);
}
