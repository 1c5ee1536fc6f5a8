import { untilBack } from "../../../link/untilBack";
import { sleep } from "../../../toolkit/timers";

/** Done when the user is back without an answer. An iPhone shows the app first, and then hands it what the other one has said. */
export async function unanswered(life: AbortSignal) {
  await untilBack(life);
  await sleep(1000, life);
}
