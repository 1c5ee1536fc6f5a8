import { observable, runInAction, when } from "mobx";
import { imErrorCodes } from "../../../wire/im";
import { type EventMap, eventCenter } from "../../base/events";
import { XhrError } from "../../base/requests/XhrError";
import { loginLife } from "../../base/session/loginLife";
import { sleep } from "../../toolkit/timers";
import { Im } from "./Im";
import type { Rongcloud } from "./Rongcloud";

type Failure = EventMap["im.message.send.fail"];

/**
 * Waits until it has arrived. One that the service does not take leaves nothing behind, and the reason is thrown.
 * Where it was one too many within a second, it goes in the next one: who writes to many friends at once taps but once.
 * It fails with the end of the login, also if it has arrived: the next account on this phone has nobody to write to.
 */
export async function deliverMessage(...message: Parameters<typeof Rongcloud.sendMessage>): Promise<void> {
  const login = loginLife();
  const life = new AbortController();
  const outcomes = observable.map<number, Failure | undefined>({}, { deep: false });
  const note = (messageId: number, failure?: Failure) => runInAction(() => outcomes.set(messageId, failure));
  eventCenter.addListener("im.message.sent", ({ messageId }) => note(messageId), life.signal);
  eventCenter.addListener("im.message.send.fail", (failure) => note(failure.messageId, failure), life.signal);
  try {
    const id = await Im.sendMessage(...message);
    await when(() => outcomes.has(id), { signal: login }).catch(() => {});
    login.throwIfAborted();
    const failure = outcomes.get(id);
    if (!failure) return;
    await Im.deleteMessages([id]);
    const { errCode, errMessage } = failure;
    if (errCode !== imErrorCodes.tooMany) throw errMessage ? new Error(errMessage) : new XhrError("Unknown");
  } finally {
    life.abort();
  }
  await sleep(1000, login);
  await deliverMessage(...message);
}
