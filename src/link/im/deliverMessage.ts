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
 * Sends a message and waits until it has arrived. Deletes a refused one and throws the reason; after a rate limit it tries
 * again a second later, as a user may write to many friends with one tap. Always rejects when the login ends, so that nothing
 * is sent for the next account.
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
