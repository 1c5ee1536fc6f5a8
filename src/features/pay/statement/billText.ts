import { oneOf, toInt, toText } from "../../../base/read";
import { R } from "./R";

/** The direction in which the money went. */
type Sign = "" | "+" | "-" | "->";

/** One sum of a row, in hundredths. */
export interface SignedAmount {
  sign: Sign;
  cents: number;
  inCharm: boolean;
}

interface Kind {
  /** Undefined for a kind that is newer than this build. */
  op: Op | undefined;
  money: number;
  /** The details that the service has stored. */
  reason: Record<string, unknown>;
}

const signs = {
  pay: "+",
  consume: "-",
  income: "+",
  cash: "-",
  change: "->",
  refund: "->",
  subsidy: "+",
  "income-lock": "+",
  "income-unlock": "->",
  "income-back": "-",
  back: "+",
  return: "+",
  collect: "-",
  confiscate: "-",
  "cash-back": "+",
  punish: "-",
  "punish-back": "+",
  give: "+",
} as const satisfies Record<string, Sign>;

type Op = keyof typeof signs;
export const readOp = (sent: unknown) => oneOf(Object.keys(signs) as Op[], sent);

/** The name of this kind of change, and its sign. */
export function statementLabelOf({ op, reason }: Kind): { label: string; sign: Sign } {
  if (!op) return { label: "", sign: "" };
  const type = toText(reason.type);
  if (op === "consume" && type === "package" && toInt(reason._bag) > 0) return { label: R.string("bill_gift"), sign: "-" };
  if (op === "collect" && type === "collect_in") return { label: R.string("bill_collect_in"), sign: "+" };
  return { label: R.string(`bill_${op}`), sign: signs[op] };
}

/**
 * Suffixes of the fields in `reason` that tell the changed sums: `_o…` for orders, `_a` and `_b` for all uses, `_c…` for
 * income.
 */
const sums = ["_o", "_o_b", "_a", "_b", "_c", "_c_b"] as const;

/** One sum, or several if the change touched several sums of the account. */
export function statementAmountsOf(kind: Kind): SignedAmount[] {
  const { op, money, reason } = kind;
  const { sign } = statementLabelOf(kind);
  if (!money) return [];
  for (const way of ["_use", "_in"]) {
    const parts = sums.flatMap((sum): SignedAmount[] => {
      const cents = toInt(reason[way + sum]);
      const isEarned = way === "_in" && sum.startsWith("_c");
      return cents > 0 ? [{ sign: isEarned ? "+" : sign, cents, inCharm: sum === "_c_b" }] : [];
    });
    if (parts.length) return parts;
  }
  return [{ sign, cents: Math.trunc(money), inCharm: sign === "+" && op !== "pay" && op !== "subsidy" }];
}
