import { waitForAppReturn } from "../../../link/waitForAppReturn";
import { sleep } from "../../../toolkit/timers";

/** Resolves when the user is back without a response. An iPhone shows the app before it delivers one. */
export async function untilLoginAbandoned(life: AbortSignal) {
  await waitForAppReturn(life);
  await sleep(1000, life);
}
