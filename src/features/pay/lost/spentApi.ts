import type { Bill } from "../../../../wire/pay";
import type { Sent } from "../../../../wire/replies";
import type { Purchase } from "../../../base/managers";
import { toInt, toItems, toText } from "../../../base/read";
import { ask } from "../../../base/requests/ask";
import type { Try } from "../../../base/requests/unsure";
import { VqWebSocket } from "../../../link/VqWebSocket";
import { loadPackets } from "../statement/statementApi";

export interface Spending {
  op: "consume" | "cash" | "pay";
  /** In whole cents, before a coupon: some services write that down, others what was due. */
  price?: number;
  /** One that waits for its sender may stand among the locked ones alone. */
  isEnvelope?: boolean;
  /** Paid with another app, which takes its time. */
  isOutside?: boolean;
}

/** How the statement tells of what is bought. */
export const spendingOf = ({ type, money }: Purchase, isOutside: boolean): Spending => ({
  op: type === "recharge" ? "pay" : "consume",
  price: money,
  isEnvelope: type === "chat-package",
  isOutside,
});

/** In seconds, from the try on: a service may be slow. Later ones of the same price are for somebody else. */
const [earliest, latest] = [-2, 60];

async function loadSpent(op: Spending["op"], signal: AbortSignal) {
  const sent = (await ask("account/money/", { query: { type: "all", v: 1, page: 1 }, signal })) as Sent<Bill[]> | undefined;
  return toItems(sent, (bill) =>
    toText(bill.op) === op
      ? { title: toText(bill.subject), cents: toInt(bill.money), dateline: toInt(bill.dateline) }
      : undefined,
  );
}

const loadLocked = async (signal: AbortSignal) =>
  (await loadPackets(signal)).rows.flatMap(({ title, amounts: [sum], dateline, isMine }) =>
    sum && isMine ? { title, cents: sum.cents, dateline } : [],
  );

/** What the statement says of a try whose answer got lost. */
export async function findSpent(
  { at, cents: due }: Pick<Try, "at" | "cents">,
  { op, price, isEnvelope, isOutside }: Spending,
  signal: AbortSignal,
) {
  const begun = VqWebSocket.instance.unix - (Date.now() - at) / 1000; // this phone's clock may be wrong by minutes
  const isIt = ({ cents, dateline }: { cents: number; dateline: number }) =>
    (cents === due || cents === price) && dateline >= begun + earliest && (isOutside || dateline <= begun + latest);
  return (await loadSpent(op, signal)).find(isIt) ?? (isEnvelope ? (await loadLocked(signal)).find(isIt) : undefined);
}
