import { when } from "mobx";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";

/** Whether somebody is sure of what he can do only now: the question goes with its moment. */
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
