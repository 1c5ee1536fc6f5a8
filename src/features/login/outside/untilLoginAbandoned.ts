import { waitForAppReturn } from "../../../link/waitForAppReturn";
import { sleep } from "../../../toolkit/timers";

/**
 * Resolves when the user is back without a response. Waits a second, because
 * an iPhone shows the app before it delivers the response.
 */
export async function untilLoginAbandoned(life: AbortSignal) {
  await waitForAppReturn(life);
  await sleep(1000, life);
}
