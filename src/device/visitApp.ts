import { openSystemDialog } from "./openSystemDialog";

interface Visit {
  /** Called with true when the page covers our app, and with false when it closes. */
  onAway(away: boolean): void;
  handleMessage?(answer: unknown): void;
  /** Called when the user goes back before the page has sent a message. */
  onCancel?(): void;
}

/** Opens a page that simulates another app on this phone. It closes with its first message, or when the user goes back. */
export function visitApp(url: string, { onAway, handleMessage, onCancel }: Visit): Promise<void> {
  return new Promise((back) => {
    const page = document.createElement("iframe");
    page.src = url;
    const life = new AbortController();
    const dialog = openSystemDialog(page, () => {
      life.abort();
      onAway(false);
      back();
    });
    const onMessage = ({ data, source }: MessageEvent) => {
      if (source !== page.contentWindow) return;
      if (data) handleMessage?.(data);
      dialog.close();
    };
    addEventListener("message", onMessage, { signal: life.signal });
    dialog.oncancel = () => onCancel?.();
    page.onload = () => page.contentDocument || dialog.close(); // offline: closes the browser's error page, which has no "back"
    onAway(true);
  });
}
