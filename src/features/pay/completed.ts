import type { Push } from "../../../wire/pushes";
import { eventCenter } from "../../base/events";
import { toInt, toMap } from "../../base/read";
import { PayWebview } from "../../link/PayWebview";

/** The service says that a payment has ended. How, it only tells whoever asks. Its page closes, which brings the user back to ours. */
export async function completed(id: number, life: AbortSignal) {
  await new Promise<void>((done) => {
    const hear = ({ name, data }: Push) => name === "pay.complete" && toInt(toMap(data).pid) === id && done();
    eventCenter.addListener("Websocket.Event.Message", hear, life);
  });
  PayWebview.close().catch(reportError);
}
