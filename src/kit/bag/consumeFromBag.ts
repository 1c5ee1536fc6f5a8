import type { IdempotentPath } from "../../../wire/once";
import { askIdempotent, findUnsafeRepeat } from "../../base/requests/askIdempotent";
import type { FormOf } from "../../base/requests/RequestOptions";
import { requestJournal } from "../../base/requests/requestJournal";
import { formerRequestName, type RequestNames } from "../../base/requests/requestName";
import { ConfirmDialog } from "../dialogs/ConfirmDialog";
import { R } from "./R";

type BagPath = Extract<IdempotentPath, "account/use" | "account/openbox" | "account/present" | "match/exchange">;

/**
 * Sends a request that takes something out of the bag. If the response to the same request got lost, it may have worked, so the
 * user confirms the repeat. `name` identifies the request. It has no count, since fewer items may be left for the repeat.
 */
export async function consumeFromBag<At extends BagPath>(path: At, form: FormOf<At>, name: RequestNames) {
  const about = [name, formerRequestName(JSON.stringify(form))].flat();
  const last = findUnsafeRepeat(path, about);
  if (last) {
    if (!(await ConfirmDialog.show({ text: R.string("perhaps_used") }))) throw new DOMException("It will do", "AbortError");
    requestJournal.forget(last.once); // the user has confirmed that he wants to use another one
  }
  await askIdempotent(path, form, { about });
}
