import { waitForAppReturn } from "../../../link/waitForAppReturn";
import { sleep } from "../../../toolkit/timers";

/** Resolves a second after the user has returned from the other app, because an iPhone delivers the response late. */
export async function untilLoginAbandoned(life: AbortSignal) {
  await waitForAppReturn(life);
  await sleep(1000, life);
}
