import { action, observable } from "mobx";
import type { ReactNode } from "react";

/** What lies above the pages, from below: floating windows and rewards, toasts and alerts, the word in a game, the lock. */
export type FloorName = "float" | "notice" | "turn" | "lock";

interface Layer {
  id: number;
  floor: FloorName;
  content: ReactNode;
}
let count = 0;

class Layers {
  readonly shown = observable.array<Layer>([], { deep: false });

  /** Something covers the whole app. */
  get isLocked() {
    return this.shown.some(({ floor }) => floor === "lock");
  }

  /**
   * Shows something until the answer is called or `life` ends. It finds its own place.
   * It takes touches where it draws; what only flies by says `pointer-events: none`.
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
