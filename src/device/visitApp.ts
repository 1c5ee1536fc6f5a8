import { openSystemDialog } from "./openSystemDialog";

interface Visit {
  /** The page takes the screen (true), or gives it back. */
  onAway(away: boolean): void;
  handleMessage?(answer: unknown): void;
  /** The user has gone back before the page sent anything. */
  onCancel?(): void;
}

/** Opens a page that simulates another app on this phone. Its first message, or the user, leads back. */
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
    page.onload = () => page.contentDocument || dialog.close(); // offline: the browser's error page has no way out
    onAway(true);
  });
}
