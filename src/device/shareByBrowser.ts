/** The browser's own sheet of ways to share. False: it has none, or wants a fresher tap. */
export async function shareByBrowser(card: { title: string; text: string; url: string }): Promise<boolean> {
  if (!("share" in navigator)) return false;
  try {
    await navigator.share(card);
  } catch (error) {
    return error instanceof DOMException && error.name === "AbortError"; // its user has closed it
  }
  return true;
}
