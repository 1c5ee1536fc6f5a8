import { waitForAppReturn } from "../../../link/waitForAppReturn";
import { sleep } from "../../../toolkit/timers";

/** Done when the user is back without an answer. An iPhone shows the app first, and then hands it what the other one has said. */
export async function untilLoginAbandoned(life: AbortSignal) {
  await waitForAppReturn(life);
  await sleep(1000, life);
}
