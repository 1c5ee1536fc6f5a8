import { failures } from "../../../wire/im";
import { type EventMap, eventCenter } from "../../base/events";
import { XhrError } from "../../base/requests/XhrError";
import { sleep } from "../../toolkit/timers";
import { Im } from "./Im";
import type { Rongcloud } from "./Rongcloud";

type Failure = EventMap["im.message.send.fail"];

/**
 * Waits until it has arrived. One that the service does not take leaves nothing behind, and the reason is thrown.
 * Where it was one too many within a second, it goes in the next one: who writes to many friends at once taps but once.
 */
export async function deliverMessage(...message: Parameters<typeof Rongcloud.sendMessage>): Promise<void> {
  const life = new AbortController();
  const outcomes = new Map<number, Failure | undefined>();
  let look = () => {};
  const note = (messageId: number, failure?: Failure) => {
    outcomes.set(messageId, failure);
    look();
  };
  eventCenter.addListener("im.message.sent", ({ messageId }) => note(messageId), life.signal);
  eventCenter.addListener("im.message.send.fail", (failure) => note(failure.messageId, failure), life.signal);
  const id = await Im.sendMessage(...message).catch((error) => {
    life.abort();
    throw error;
  });
  await new Promise<void>((end) => {
    look = () => outcomes.has(id) && end();
    look();
  });
  life.abort();
  const failure = outcomes.get(id);
  if (!failure) return;
  await Im.deleteMessages([id]);
  const { errCode, errMessage } = failure;
  if (errCode !== failures.tooMany) throw errMessage ? new Error(errMessage) : new XhrError("Unknown");
  await sleep(1000);
  await deliverMessage(...message);
}
