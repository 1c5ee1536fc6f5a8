import { when } from "mobx";
import type { Serial } from "../../../../wire/requestSchema";
import { anySignal } from "../../../toolkit/signals";
import type { ChatRoomData } from "../session/ChatRoomData";
import { openInRoom } from "./openInRoom";

/** How far a game is, as its dialogs have to know it. */
interface Stage {
  readonly room: Pick<ChatRoomData, "socket">;
  /** The number of the game that is played, or was last. */
  readonly aid: Serial;
  readonly game: { readonly phase: string; readonly isRunning: boolean };
}

/**
 * Dialogs that belong to a moment of a game: `show("vote 2", counter, () => stack.open("/wolf/vote", …))`. One stands at a time,
 * until the next moment or the end of `life`. With an end in the service's seconds it belongs to the running phase, and closes when
 * either is over. Whatever a game shows while it runs closes with it; its result stays until it was read. Told again a dialog stays
 * as it is, and whoever is on another page finds it when he comes back in time. Without a dialog the moment only ends the one before.
 */
export function createDialogSlot(stage: Stage, life: AbortSignal) {
  let shown = "";
  let moment = new AbortController();
  return (name: string, end = 0, open?: Parameters<typeof openInRoom>[0]) => {
    const { aid, game, room } = stage;
    const { phase, isRunning } = game;
    const unique = `${aid} ${name}`; // another game has the same moments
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
