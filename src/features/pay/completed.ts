import { eventCenter } from "../../base/events";
import { toInt, toMap } from "../../base/read";

/** The service says that a payment has ended. How, it only tells whoever asks. */
export const completed = (id: number, life: AbortSignal) =>
  new Promise<void>((done) => {
    const hear = ({ name, data }: { name: string; data: unknown }) =>
      name === "pay.complete" && toInt(toMap(data).pid) === id && done();
    eventCenter.addListener("Websocket.Event.Message", hear, life);
  });
