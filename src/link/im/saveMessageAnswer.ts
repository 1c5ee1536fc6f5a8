import { eventCenter } from "../../base/events";
import { Rongcloud } from "./Rongcloud";

declare module "../../base/events" {
  interface EventMap {
    /** The data that this device stores with a message has changed. */
    MsgExtraChanged: { messageId: number; extra: string };
  }
}

/** Stores the answer to a message on this device, and updates the `inlineExtra` of the listed message. */
export async function saveMessageAnswer(messageId: number, answer: object): Promise<void> {
  if (messageId <= 0) return;
  const extra = JSON.stringify(answer);
  eventCenter.emit("MsgExtraChanged", { messageId, extra });
  await Rongcloud.setMessageExtra(messageId, extra);
}
