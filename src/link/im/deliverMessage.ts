import { type EventMap, eventCenter } from "../../base/events";
import { XhrError } from "../../base/requests/XhrError";
import { Im } from "./Im";
import type { Rongcloud } from "./Rongcloud";

/** Waits until it has arrived. One that the service does not take leaves nothing behind, and the reason is thrown. */
export async function deliverMessage(...message: Parameters<typeof Rongcloud.sendMessage>): Promise<void> {
  const life = new AbortController();
  const outcomes = new Map<number, Error | undefined>();
  let look = () => {};
  const note = (messageId: number, refusal?: Error) => {
    outcomes.set(messageId, refusal);
    look();
  };
  eventCenter.addListener("im.message.sent", ({ messageId }) => note(messageId), life.signal);
  const fail = ({ messageId, errMessage }: EventMap["im.message.send.fail"]) =>
    note(messageId, errMessage ? new Error(errMessage) : new XhrError("Unknown"));
  eventCenter.addListener("im.message.send.fail", fail, life.signal);
  const id = await Im.sendMessage(...message).catch((error) => {
    life.abort();
    throw error;
  });
  await new Promise<void>((end) => {
    look = () => outcomes.has(id) && end();
    look();
  });
  life.abort();
  const refusal = outcomes.get(id);
  if (!refusal) return;
  await Im.deleteMessages([id]);
  throw refusal;
}
