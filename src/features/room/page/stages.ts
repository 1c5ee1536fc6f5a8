import { when } from "mobx";
import type { Entry } from "../../../toolkit/PageStack";
import { joined } from "../../../toolkit/signals";
import type { ChatRoomData } from "../session/ChatRoomData";
import { roomPages } from "./roomPages";

type Dialog = Pick<Entry, "close">;

/**
 * Dialogs that belong to a moment of a game: `show("vote 2", counter, () => stack.open("/wolf/vote", …))`. One stands at a time,
 * until its end in the service's seconds (0 for none), the next moment or the end of `life`. Told again it stays as it is, and whoever
 * is on another page finds it when he comes back in time. Without a dialog the moment only ends the one before.
 */
export function stages({ socket }: Pick<ChatRoomData, "socket">, life: AbortSignal) {
  let shown = "";
  let moment = new AbortController();
  return (name: string, end = 0, open?: () => Dialog) => {
    if (name === shown) return;
    shown = name;
    moment.abort();
    const own = new AbortController();
    moment = own;
    const signal = joined(life, own.signal);
    const isOver = () => end > 0 && socket.secondsUntil(end) === 0;
    const stand = () => {
      if (!open || isOver()) return;
      const dialog = open();
      signal.addEventListener("abort", () => dialog.close(), { once: true });
      when(isOver, () => own.abort(), { signal });
    };
    when(() => roomPages().length > 0, stand, { signal });
  };
}
