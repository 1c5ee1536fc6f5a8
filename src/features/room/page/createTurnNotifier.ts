import { reaction } from "mobx";
import { runAfter } from "../../../toolkit/timers";

/** How long the room's event may take to follow its state, in milliseconds. */
const patience = 1000;

/**
 * For a game that calls its players one by one. `tell` shows the user that it is his turn; call the result when the room's event
 * says so. If that event got lost, the room's state leads to `tell`, or else he would be heard without knowing it.
 */
export function createTurnNotifier(isTurn: () => boolean, tell: () => void, life: AbortSignal) {
  let isTold = false;
  const call = () => {
    isTold = true;
    tell();
  };
  const follow = (isNow: boolean) => {
    isTold = false;
    if (isNow) runAfter(patience, life, () => isTold || !isTurn() || call());
  };
  reaction(isTurn, follow, { signal: life, fireImmediately: true });
  return call;
}
