import { reaction } from "mobx";
import { runAfter } from "../../../toolkit/timers";

/** The room says so right behind its state. */
const patience = 1000;

/**
 * For a game that calls its players one by one: `tell` is what the user then sees. Call what it gives when the room says that it is
 * his turn. Where that got lost with his line the room's state tells it, or he would be heard unawares.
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
