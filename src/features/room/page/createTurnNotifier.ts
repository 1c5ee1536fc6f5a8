import { reaction } from "mobx";
import { runAfter } from "../../../toolkit/timers";

/** How long to wait for the event of a turn that the room's state already shows, in milliseconds. */
const patience = 1000;

/**
 * Returns a function that shows the user his turn with `tell`. Call it when the event of the turn arrives. If the event got
 * lost, `tell` runs a second after the room's state shows the turn, so that the user knows that he is heard.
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
