import { writeClipboard } from "./clipboard";

/** Opens the browser's share sheet, or copies the URL if there is none. Both may fail if the last tap is too long ago. */
export async function shareByBrowser(card: { title: string; text: string; url: string }): Promise<"shared" | "copied"> {
  if (!("share" in navigator)) {
    await writeClipboard(card.url);
    return "copied";
  }
  await navigator.share(card).catch((error: Error) => {
    if (error.name !== "AbortError") throw error; // `AbortError`: the user has closed the sheet
  });
  return "shared";
}
