/** A page may look into the clipboard only while the user looks at it. */
const focus = () =>
  document.hasFocus() ? undefined : new Promise((focused) => addEventListener("focus", focused, { once: true }));

/** What was copied last, in this app or any other. Empty where the user or the browser does not allow it. */
export async function readClipboard(): Promise<string> {
  await focus();
  return navigator.clipboard?.readText().catch(() => "") ?? "";
}

export const clearClipboard = () => navigator.clipboard.writeText("");

export const writeClipboard = (text: string) => navigator.clipboard.writeText(text);
