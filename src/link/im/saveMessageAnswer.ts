import { eventCenter } from "../../base/events";
import { Rongcloud } from "./Rongcloud";

declare module "../../base/events" {
  interface EventMap {
    /** What this device keeps with a message has changed. */
    MsgExtraChanged: { messageId: number; extra: string };
  }
}

/** Keeps what was answered to a message on this device, and writes it into the listed message as its `inlineExtra`. */
export async function saveMessageAnswer(messageId: number, answer: object): Promise<void> {
  if (messageId <= 0) return;
  const extra = JSON.stringify(answer);
  eventCenter.emit("MsgExtraChanged", { messageId, extra });
  await Rongcloud.setMessageExtra(messageId, extra);
}
