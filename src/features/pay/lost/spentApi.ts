import type { IncomeKind } from "../../../../wire/earnings";
import type { StatementEntry } from "../../../../wire/pay";
import type { Untrusted } from "../../../../wire/replies";
import { toInt, toItems, toObject, toText } from "../../../base/read";
import { ask } from "../../../base/requests/ask";
import { type JournalEntry, requestJournal } from "../../../base/requests/requestJournal";
import { loadPendingEnvelopes } from "../statement/statementApi";

interface Line {
  /** The kinds of spending that this entry may be. */
  ops: string[];
  title: string;
  cents: number;
  dateline: number;
}
type Spent = Pick<JournalEntry, "wish" | "at" | "from" | "done" | "spent">;

/** When a purchase's entry may appear, in seconds after its request. Later entries belong to other purchases. */
const [earliest, latest] = [-2, 60];

const incomes: [IncomeKind, note: string][] = [
  ["cash", "_use_c"],
  ["cash_b", "_use_c_b"],
];

/** The kinds of spending that an entry may be: some services don't tell which income was withdrawn. */
function opsOf({ op, _reason }: { op: unknown; _reason: unknown }): string[] {
  if (op !== "cash") return [toText(op)];
  const told = incomes.filter(([, note]) => toInt(toObject(_reason)[note]) > 0);
  return (told.length ? told : incomes).map(([from]) => from);
}

async function loadLines(signal: AbortSignal): Promise<Line[]> {
  const sent = (await ask("account/money/", { query: { type: "all", v: 1, page: 1 }, signal })) as
    | Untrusted<StatementEntry[]>
    | undefined;
  return toItems(sent, (bill) => ({
    ops: opsOf(bill),
    title: toText(bill.subject),
    cents: toInt(bill.money),
    dateline: toInt(bill.dateline),
  }));
}

const loadLocked = async (signal: AbortSignal): Promise<Line[]> =>
  (await loadPendingEnvelopes(signal)).rows.flatMap(({ title, amounts: [sum], dateline, isMine }) =>
    sum && isMine ? { ops: ["consume"], title, cents: sum.cents, dateline } : [],
  );

function isOf({ at, from = at, done, spent }: Spent, { ops, cents, dateline }: Line): boolean {
  if (!spent || !ops.includes(spent.op) || (cents !== spent.cents && cents !== spent.price)) return false;
  const after = (time: number) => dateline - time / 1000;
  return after(from) >= earliest && (done ? after(done) <= -earliest : spent.isOutside || after(at) <= latest);
}

/** Finds a request's entry: the closest in time, as a later one may belong to a lost request. */
function nearestTo(known: Spent, lines: Line[]) {
  const time = Math.floor(((known.spent?.isOutside && known.done) || (known.from ?? known.at)) / 1000);
  const away = ({ dateline }: Line) => Math.abs(dateline - time);
  const [nearest] = lines
    .filter((line) => isOf(known, line))
    .reverse()
    .sort((a, b) => away(a) - away(b));
  return nearest;
}

/** The entry of a lost request that no other request explains. `isUnsure`: it may belong to another lost one. */
function lineOf(last: Spent, lines: Line[]) {
  const others = requestJournal.besides(last.wish);
  const left = [...lines];
  for (const other of others.filter(({ done }) => done).sort((a, b) => (b.done ?? 0) - (a.done ?? 0))) {
    const line = nearestTo(other, left);
    if (line) left.splice(left.indexOf(line), 1);
  }
  const own = left.filter((line) => isOf(last, line));
  const rivals = others.filter((other) => !other.done && own.some((line) => isOf(other, line)));
  return own[0] && { ...own[0], isUnsure: own.length <= rivals.length };
}

/** Looks in the statement for a request whose response was lost. */
export async function findStatementLine(last: Spent, signal: AbortSignal) {
  const line = lineOf(last, await loadLines(signal));
  return line ?? (last.spent?.isEnvelope ? lineOf(last, await loadLocked(signal)) : undefined);
}
