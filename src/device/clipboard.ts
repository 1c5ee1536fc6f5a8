/** A page may look into the clipboard only while the user looks at it. */
const focus = () =>
  document.hasFocus() ? undefined : new Promise((focused) => addEventListener("focus", focused, { once: true }));

/** What was copied last, in this app or any other. Empty where the user or the browser does not allow it. */
export async function readClipboard(): Promise<string> {
  await focus();
  return navigator.clipboard?.readText().catch(() => "") ?? "";
}

/** Whether there may be something to paste. It asks nobody: some browsers have a question for each look. */
export async function mayPaste(): Promise<boolean> {
  const name = "clipboard-read" as PermissionName; // not every browser knows it
  const status = await navigator.permissions?.query({ name }).catch(() => undefined);
  return status?.state === "granted" ? (await readClipboard()) !== "" : status?.state !== "denied";
}

export const clearClipboard = () => navigator.clipboard.writeText("");

/** Android's web view refuses every page the newer way, but not the older one. */
export const writeClipboard = (text: string) =>
  navigator.clipboard.writeText(text).catch((error) => {
    if (!copyByCommand(text)) throw error;
  });

/** For a text under a finger: some browsers do what it wants only as it lifts. */
export const writeHeld = (text: string) =>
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
