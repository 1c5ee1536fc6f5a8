import css from "./openSystemDialog.module.css";

/** Opens a dialog of the phone's system over the app. `closed` is called once, however it closes. */
export function openSystemDialog(content: HTMLElement, closed: () => void = () => {}): HTMLDialogElement {
  const dialog = document.createElement("dialog");
  const life = new AbortController();
  dialog.className = css.dialog ?? "";
  dialog.append(content);
  dialog.onclose = () => {
    life.abort();
    dialog.remove();
    closed();
  };
  // keeps Escape from also closing the app's page below the dialog
  const keep = (event: KeyboardEvent) => event.stopPropagation();
  addEventListener("keydown", keep, { capture: true, signal: life.signal });
  document.body.append(dialog);
  dialog.showModal();
  return dialog;
}
