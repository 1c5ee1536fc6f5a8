import type { OncePath } from "../../../wire/once";
import { knowsOnce } from "../deployment";
import { LoginEnded } from "../session/LoginEnded";
import { Session } from "../session/Session";
import { askReply, type FullReply } from "./ask";
import type { FormOf, RequestOptions } from "./RequestOptions";
import { requestJournal, type Spending } from "./requestJournal";
import type { RequestNames } from "./requestName";
import { isOutcomeUnknown } from "./XhrError";

/** A try of it got lost, and none since has had an answer. */
export const findLostRequest = (path: OncePath, about: RequestNames) => requestJournal.find(requestJournal.nameOf(about, path));

/** Such a try, where the same sent again might be done twice: a service that knows its word does it once. */
export const findUnsafeRepeat = (path: OncePath, about: RequestNames) => (knowsOnce ? undefined : findLostRequest(path, about));

/**
 * Asks again where the answer got lost, but only for the login that wanted it: the phone may have gone to another account meanwhile.
 * Where the service does not know the word, each call sends one request: a second one might be paid, too.
 */
export async function askWithRetry<At extends OncePath>(
  path: At,
  form: FormOf<At>,
  query?: Partial<FormOf<At>>,
  once: string = crypto.randomUUID(),
): Promise<FullReply<At>> {
  const send = askReply as (path: At, question: RequestOptions) => Promise<FullReply<At>>;
  const ask = () => send(path, { form: knowsOnce ? { ...form, once } : form, query } as RequestOptions);
  return ask().catch((error) => {
    if (knowsOnce && isOutcomeUnknown(error)) return ask();
    throw error;
  });
}

interface Wish<At extends OncePath> {
  about: RequestNames;
  spent?: Spending;
  query?: Partial<FormOf<At>>;
}

/** For what moves money, or things that cost some: whoever tries the same again after a lost answer means that one, also after a new start. */
export async function askIdempotent<At extends OncePath>(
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
