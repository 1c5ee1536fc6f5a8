/** Waits until the page has the focus, because a page may read the clipboard only then. */
const focus = () =>
  document.hasFocus() ? undefined : new Promise((focused) => addEventListener("focus", focused, { once: true }));

/** Reads the text that was copied last, in any app. Empty if the user or the browser does not allow it. */
export async function readClipboard(): Promise<string> {
  await focus();
  return navigator.clipboard?.readText().catch(() => "") ?? "";
}

/** Whether there may be something to paste. Never asks the user, as some browsers would at each read. */
export async function mayPaste(): Promise<boolean> {
  const name = "clipboard-read" as PermissionName; // not every browser knows it
  const status = await navigator.permissions?.query({ name }).catch(() => undefined);
  return status?.state === "granted" ? (await readClipboard()) !== "" : status?.state !== "denied";
}

export const clearClipboard = () => navigator.clipboard.writeText("");

/** Copies a text. Falls back to `execCommand`, as Android's web view refuses the Clipboard API. */
export const writeClipboard = (text: string) =>
  navigator.clipboard.writeText(text).catch((error) => {
    if (!copyByCommand(text)) throw error;
  });

/** Copies a text during a long press: some browsers allow it only when the finger lifts. */
export const writeClipboardInLongPress = (text: string) =>
  writeClipboard(text).catch(async () => {
    await new Promise((lifted) => addEventListener("touchend", lifted, { once: true, capture: true }));
    await writeClipboard(text);
  });

function copyByCommand(text: string): boolean {
  const put = (event: ClipboardEvent) => {
    event.clipboardData?.setData("text/plain", text);
    event.preventDefault();
  };
  document.addEventListener("copy", put);
  const isCopied = document.execCommand("copy");
  document.removeEventListener("copy", put);
  return isCopied;
}
