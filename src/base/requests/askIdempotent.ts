import type { IdempotentPath } from "../../../wire/once";
import { supportsIdempotency } from "../deployment";
import { LoginEnded } from "../session/LoginEnded";
import { Session } from "../session/Session";
import { askReply, type FullReply } from "./ask";
import type { FormOf, RequestOptions } from "./RequestOptions";
import { requestJournal, type Spending } from "./requestJournal";
import type { RequestNames } from "./requestName";
import { isOutcomeUnknown } from "./XhrError";

/** Finds an earlier request with the same name whose response got lost, unless it has succeeded since. */
export const findLostRequest = (path: IdempotentPath, about: RequestNames) =>
  requestJournal.find(requestJournal.nameOf(about, path));

/** Finds a lost request that must not be sent again, as the service ignores `once` ids and would execute it twice. */
export const findUnsafeRepeat = (path: IdempotentPath, about: RequestNames) =>
  supportsIdempotency ? undefined : findLostRequest(path, about);

/**
 * Sends a request again if its response got lost, while the same account is logged in. Never does so if the service ignores
 * `once` ids, as the second one might be paid, too.
 */
export async function askWithRetry<At extends IdempotentPath>(
  path: At,
  form: FormOf<At>,
  query?: Partial<FormOf<At>>,
  once: string = crypto.randomUUID(),
): Promise<FullReply<At>> {
  const send = askReply as (path: At, question: RequestOptions) => Promise<FullReply<At>>;
  const ask = () => send(path, { form: supportsIdempotency ? { ...form, once } : form, query } as RequestOptions);
  return ask().catch((error) => {
    if (supportsIdempotency && isOutcomeUnknown(error)) return ask();
    throw error;
  });
}

interface Wish<At extends IdempotentPath> {
  about: RequestNames;
  spent?: Spending;
  query?: Partial<FormOf<At>>;
}

/**
 * Sends a request that spends money or items. After a lost response, the next call with the same names repeats it, also after a
 * restart.
 */
export async function askIdempotent<At extends IdempotentPath>(
  path: At,
  form: FormOf<At>,
  { about, spent, query }: Wish<At>,
): Promise<FullReply<At>> {
  const { uid } = Session;
  const once = requestJournal.begin(requestJournal.nameOf(about, path), uid, spent);
  try {
    const answer = await askWithRetry(path, form, query, once);
    requestJournal.settle(once, uid);
    return answer;
  } catch (error) {
    if (isOutcomeUnknown(error instanceof LoginEnded ? error.cause : error)) requestJournal.lose(once);
    else requestJournal.forget(once, uid);
    throw error;
  }
}
