/*
 * Builds a heading, a text and a button, which `openSystemDialog` shows at once.
 */
import { openSystemDialog } from "./openSystemDialog";
import css from "./openSystemDialog.module.css";

/** Shows a hint with one button. */
export function showHelp(title: string, text: string) {
  const box = document.createElement("div");
  box.className = css.help ?? "";
  const heading = document.createElement("h2");
  heading.textContent = title;
  const line = document.createElement("p");
  line.textContent = text;
  const button = document.createElement("button");
  button.textContent = "知道了";
  box.append(heading, line, button);
  const dialog = openSystemDialog(box);
  // Closing fires the dialog's `onclose`, which removes it from the page with its key listener.
  button.onclick = () => dialog.close();
}
