import { when } from "mobx";
import type { Serial } from "../../../../wire/requestSchema";
import { anySignal } from "../../../toolkit/anySignal";
import type { ChatRoomData } from "../session/ChatRoomData";
import { openInRoom } from "./openInRoom";

/** The state of a game, as far as dialogs depend on it. */
interface Stage {
  readonly room: Pick<ChatRoomData, "socket">;
  /** The id of the running game, or of the last one. */
  readonly aid: Serial;
  readonly game: { readonly phase: string; readonly isRunning: boolean };
}

/**
 * Opens dialogs that belong to a moment of a game: `show("vote 2", counter, () => stack.open("/wolf/vote", …))`. One is open at a
 * time, until the next moment or the end of `life`. With `end`, in the service's seconds, it belongs to the running phase, and
 * closes when either is over. All dialogs of a running game close with it, but its result stays until it was read. Showing the
 * same moment again changes nothing. A user on another page finds the dialog if he comes back in time. Without `open` only the
 * dialog before is closed.
 */
export function createDialogSlot(stage: Stage, life: AbortSignal) {
  let shown = "";
  let moment = new AbortController();
  return (name: string, end = 0, open?: Parameters<typeof openInRoom>[0]) => {
    const { aid, game, room } = stage;
    const { phase, isRunning } = game;
    const unique = `${aid} ${name}`; // each game has the same names
    if (unique === shown) return;
    shown = unique;
    moment.abort();
    const own = new AbortController();
    moment = own;
    const isOver = () =>
      (isRunning && (!stage.game.isRunning || stage.aid !== aid)) ||
      (end > 0 && (stage.game.phase !== phase || room.socket.secondsUntil(end) === 0));
    const signal = anySignal(life, own.signal);
    when(isOver, () => own.abort(), { signal });
    if (open) openInRoom(open, signal);
  };
}
