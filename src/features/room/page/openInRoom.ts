import { when } from "mobx";
import type { Entry } from "../../../toolkit/PageStack";
import { findRoomPages } from "./findRoomPages";

/** Opens a dialog over the room, once the user is on its page. Closes it with `life`. */
export function openInRoom(open: () => Pick<Entry, "close">, life: AbortSignal) {
  const stand = () => {
    const dialog = open();
    life.addEventListener("abort", () => dialog.close(), { once: true });
  };
  when(() => findRoomPages().length > 0, stand, { signal: life });
}
