import { when } from "mobx";
import type { Entry } from "../../../../../toolkit/PageStack";
import type { ChatRoomData } from "../../../session/ChatRoomData";

/** What every dialog with a countdown is given. `end` in the service's seconds. */
export interface CountdownArgs {
  end: number;
  socket: Pick<ChatRoomData["socket"], "secondsUntil">;
  /** The village is awake. */
  isDay?: boolean;
}

/** Runs once, a second after 0 was shown. Only a dialog that may be left answers to the back key. */
export function startDialogCountdown(entry: Entry<CountdownArgs>, complete: () => unknown, mayLeave = false) {
  const { socket, end } = entry.args;
  entry.ground = "night";
  entry.dismissible = false;
  if (!mayLeave) entry.mayLeave = () => false;
  const isOver = () => socket.secondsUntil(end + 1) === 0;
  when(isOver, () => void complete(), { signal: entry.life });
  return socket.secondsUntil(end);
}
