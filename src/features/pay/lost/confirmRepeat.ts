import { supportsIdempotency } from "../../../base/deployment";
import { type JournalEntry, requestJournal } from "../../../base/requests/requestJournal";
import { priceText } from "../../../base/words/figures";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { DialogLoadingController } from "../../../kit/dialogs/DialogLoadingController";
import { R } from "../R";
import { findStatementLine } from "./spentApi";

/** The answer to a repeated purchase. "yes": buys another one. "done": the earlier one has succeeded, and is enough. */
export type RepeatChoice = "yes" | "done" | "no";

/** Looks for a lost request in the statement. Undefined if the statement cannot tell, as for a free purchase. */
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
 * Asks a user who repeats a request after a lost response whether he wants another one, and tells what the statement says.
 * Undefined if he need not be asked: the service has not processed the first one, or recognises the repetition.
 */
export async function confirmRepeat(last: JournalEntry, life: AbortSignal): Promise<RepeatChoice | undefined> {
  const known = await lookUp(last, life);
  if (life.aborted) return "no";
  const { line } = known ?? {};
  const { op, cents = 0, isOutside } = last.spent ?? {};
  if (!line && supportsIdempotency && !isOutside) return undefined; // payments by app may arrive later, so the user is asked
  const act = R.string(op?.startsWith("cash") ? "act_withdraw" : "act_pay");
  const text = line
    ? R.string("lost_done", act, line.title, priceText(line.cents))
    : R.string(known && !isOutside ? "lost_unseen" : "lost_unsure", act, priceText(cents));
  const buttons = { negative: R.string("paid_enough"), positive: R.string("paid_again", act) };
  const isYes = await ConfirmDialog.show({ text, ...buttons, life });
  if (life.aborted || (!isYes && !line)) return "no";
  requestJournal[line ? "settle" : "forget"](last.once); // the next request is a purchase of its own
  return isYes ? "yes" : "done";
}
