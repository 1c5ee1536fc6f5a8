import { action, observable } from "mobx";
import type { ReactNode } from "react";

/** Layers above the pages, from below: floating windows, toasts and alerts, a game's announcements, the lock. */
export type OverlayName = "float" | "notice" | "turn" | "lock";

interface Layer {
  id: number;
  floor: OverlayName;
  content: ReactNode;
}
let count = 0;

class Layers {
  readonly shown = observable.array<Layer>([], { deep: false });

  /** Whether something covers the whole app. */
  get isLocked() {
    return this.shown.some(({ floor }) => floor === "lock");
  }

  /**
   * Shows something until the returned function is called or `life` ends. The content positions itself. It takes touches where
   * it draws, unless it sets `pointer-events: none`.
   */
  show = action((floor: Layer["floor"], content: ReactNode, life?: AbortSignal) => {
    const layer = { id: ++count, floor, content };
    const close = action(() => void this.shown.remove(layer));
    if (!life?.aborted) this.shown.push(layer);
    life?.addEventListener("abort", close, { once: true });
    return close;
  });
}

export const overlays = new Layers();
