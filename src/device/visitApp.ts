import { openDialog } from "./systemDialog";

interface Visit {
  /** It has the screen, or gives it back. */
  onAway(away: boolean): void;
  handleMessage?(answer: unknown): void;
  /** Its user has gone back without a word of it. */
  onCancel?(): void;
}

/** A page that plays another app on this phone. Its first word, or its user, leads back to ours. */
export function visitApp(url: string, { onAway, handleMessage, onCancel }: Visit): Promise<void> {
  return new Promise((back) => {
    const page = document.createElement("iframe");
    page.src = url;
    const life = new AbortController();
    const dialog = openDialog(page, () => {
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
    page.onload = () => page.contentDocument || dialog.close(); // without a line the browser's own page stands there, and has no way out
    onAway(true);
  });
}
