import { knowsOnce } from "../../../base/deployment";
import { type JournalEntry, requestJournal } from "../../../base/requests/requestJournal";
import { priceText } from "../../../base/words/figures";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { DialogLoadingController } from "../../../kit/dialogs/DialogLoadingController";
import { R } from "../R";
import { findStatementLine } from "./spentApi";

/** "yes": he wants another one. "done": the lost try has come through, and will do. */
export type RepeatChoice = "yes" | "done" | "no";

/** Nothing where the statement cannot tell: what costs nothing stands in none. */
async function lookUp(last: JournalEntry, life: AbortSignal) {
  if (!last.spent?.cents) return undefined;
  const look = () => findStatementLine(last, life);
  try {
    const line = await new DialogLoadingController().showWhile(R.string("string_loading"), look);
    return line?.isUnsure ? undefined : { line };
  } catch {
    return undefined;
  }
}

/**
 * For who wants the same again after a lost answer: tells what the statement says of that one, and lets him choose.
 * Gives nothing where no question is needed: the service has not done it, or does it once.
 */
export async function confirmRepeat(last: JournalEntry, life: AbortSignal): Promise<RepeatChoice | undefined> {
  const known = await lookUp(last, life);
  if (life.aborted) return "no";
  const { line } = known ?? {};
  const { op, cents = 0, isOutside } = last.spent ?? {};
  if (!line && knowsOnce && !isOutside) return undefined; // money from a payment app may come later
  const act = R.string(op?.startsWith("cash") ? "act_withdraw" : "act_pay");
  const text = line
    ? R.string("lost_done", act, line.title, priceText(line.cents))
    : R.string(known && !isOutside ? "lost_unseen" : "lost_unsure", act, priceText(cents));
  const buttons = { negative: R.string("paid_enough"), positive: R.string("paid_again", act) };
  const isYes = await ConfirmDialog.show({ text, ...buttons, life });
  if (life.aborted || (!isYes && !line)) return "no";
  requestJournal[line ? "settle" : "forget"](last.once); // what he wants now is another one
  return isYes ? "yes" : "done";
}
