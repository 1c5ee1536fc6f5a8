import css from "./systemDialog.module.css";

/** What a phone's system lays over the app. `closed` is called once, whoever closes it. */
export function openDialog(content: HTMLElement, closed: () => void = () => {}): HTMLDialogElement {
  const dialog = document.createElement("dialog");
  const life = new AbortController();
  dialog.className = css.dialog ?? "";
  dialog.append(content);
  dialog.onclose = () => {
    life.abort();
    dialog.remove();
    closed();
  };
  // its Escape would also close the page below
  const keep = (event: KeyboardEvent) => event.stopPropagation();
  addEventListener("keydown", keep, { capture: true, signal: life.signal });
  document.body.append(dialog);
  dialog.showModal();
  return dialog;
}
