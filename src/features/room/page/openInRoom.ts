import { when } from "mobx";
import type { Entry } from "../../../toolkit/PageStack";
import { findRoomPages } from "./findRoomPages";

/** A dialog over the room. Whoever is on another page finds it when he comes back. It closes with `life`. */
export function openInRoom(open: () => Pick<Entry, "close">, life: AbortSignal) {
  const stand = () => {
    const dialog = open();
    life.addEventListener("abort", () => dialog.close(), { once: true });
  };
  when(() => findRoomPages().length > 0, stand, { signal: life });
}
