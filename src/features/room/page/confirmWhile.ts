import { when } from "mobx";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";

/** Asks the user to confirm something that he can do only now. Closes the dialog when `isNow` turns false. */
export async function confirmWhile(isNow: () => boolean, text: string): Promise<boolean> {
  const end = new AbortController();
  const { signal } = end;
  when(
    () => !isNow(),
    () => end.abort(),
    { signal },
  );
  const isSure = await ConfirmDialog.show({ text, isBarrierDismissible: false, life: signal });
  end.abort();
  return isSure === true;
}
