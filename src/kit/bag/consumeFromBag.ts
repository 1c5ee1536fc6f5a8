import type { OncePath } from "../../../wire/once";
import { askIdempotent, findUnsafeRepeat } from "../../base/requests/askIdempotent";
import type { FormOf } from "../../base/requests/RequestOptions";
import { requestJournal } from "../../base/requests/requestJournal";
import { formerRequestName, type RequestNames } from "../../base/requests/requestName";
import { ConfirmDialog } from "../dialogs/ConfirmDialog";
import { R } from "./R";

type BagPath = Extract<OncePath, "account/use" | "account/openbox" | "account/present" | "match/exchange">;

/**
 * Sends what takes something out of the bag. Before a service that does each request as it comes, who wants the same again after
 * a lost answer is asked first: no statement tells of things. `name`: without a number, as a lost try leaves fewer.
 */
export async function consumeFromBag<At extends BagPath>(path: At, form: FormOf<At>, name: RequestNames) {
  const about = [name, formerRequestName(JSON.stringify(form))].flat();
  const last = findUnsafeRepeat(path, about);
  if (last) {
    if (!(await ConfirmDialog.show({ text: R.string("perhaps_used") }))) throw new DOMException("It will do", "AbortError");
    requestJournal.forget(last.once); // this is another one
  }
  await askIdempotent(path, form, { about });
}
