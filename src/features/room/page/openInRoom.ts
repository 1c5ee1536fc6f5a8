import { when } from "mobx";
import type { Entry } from "../../../toolkit/PageStack";
import { roomPages } from "./roomPages";

/** A dialog over the room. Whoever is on another page finds it when he comes back. It closes with `life`. */
export function openInRoom(open: () => Pick<Entry, "close">, life: AbortSignal) {
  const stand = () => {
    const dialog = open();
    life.addEventListener("abort", () => dialog.close(), { once: true });
  };
  when(() => roomPages().length > 0, stand, { signal: life });
}
