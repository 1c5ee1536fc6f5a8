import { writeClipboard } from "./clipboard";

/** By the browser's own sheet; one that has none gets the address copied. Both may fail when the last tap is too long ago. */
export async function shareByBrowser(card: { title: string; text: string; url: string }): Promise<"shared" | "copied"> {
  if (!("share" in navigator)) {
    await writeClipboard(card.url);
    return "copied";
  }
  await navigator.share(card).catch((error: Error) => {
    if (error.name !== "AbortError") throw error; // its user has closed it
  });
  return "shared";
}
