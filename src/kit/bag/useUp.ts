import type { OncePath } from "../../../wire/once";
import { askOnce, findRisky } from "../../base/requests/askOnce";
import { type About, formerly } from "../../base/requests/named";
import type { FormOf } from "../../base/requests/Question";
import { unsure } from "../../base/requests/unsure";
import { ConfirmDialog } from "../dialogs/ConfirmDialog";
import { R } from "./R";

type BagPath = Extract<OncePath, "account/use" | "account/openbox" | "account/present" | "match/exchange">;

/**
 * Sends what takes something out of the bag. Before a service that does each request as it comes, who wants the same again after
 * a lost answer is asked first: no statement tells of things. `name`: without a number, as a lost try leaves fewer.
 */
export async function useUp<At extends BagPath>(path: At, form: FormOf<At>, name: About) {
  const about = [name, formerly(JSON.stringify(form))].flat();
  const last = findRisky(path, about);
  if (last) {
    if (!(await ConfirmDialog.show({ text: R.string("perhaps_used") }))) throw new DOMException("It will do", "AbortError");
    unsure.forget(last.once); // this is another one
  }
  await askOnce(path, form, { about });
}
