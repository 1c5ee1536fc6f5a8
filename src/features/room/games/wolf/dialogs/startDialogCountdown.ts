import { when } from "mobx";
import type { Entry } from "../../../../../toolkit/PageStack";
import type { ChatRoomData } from "../../../session/ChatRoomData";

/** Arguments of all dialogs with a countdown. `end`: in seconds of the service's clock. */
export interface CountdownArgs {
  end: number;
  socket: Pick<ChatRoomData["socket"], "secondsUntil">;
  /** Whether it is day in the game. */
  isDay?: boolean;
}

/** Calls `complete` a second after the countdown has shown 0. Without `mayLeave` the back key does nothing. */
export function startDialogCountdown(entry: Entry<CountdownArgs>, complete: () => unknown, mayLeave = false) {
  const { socket, end } = entry.args;
  entry.ground = "night";
  entry.dismissible = false;
  if (!mayLeave) entry.mayLeave = () => false;
  const isOver = () => socket.secondsUntil(end + 1) === 0;
  when(isOver, () => void complete(), { signal: entry.life });
  return socket.secondsUntil(end);
}
