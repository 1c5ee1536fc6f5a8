import type { OncePath } from "../../../wire/once";
import { knowsOnce } from "../deployment";
import { LoginEnded } from "../session/LoginEnded";
import { Session } from "../session/Session";
import { askWhole, type Whole } from "./ask";
import type { About } from "./named";
import type { FormOf, Question } from "./Question";
import { type Spending, unsure } from "./unsure";
import { isLost } from "./XhrError";

/** A try of it got lost, and none since has had an answer. */
export const findUnsure = (path: OncePath, about: About) => unsure.find(unsure.nameOf(about, path));

/** Such a try, where the same sent again might be done twice: a service that knows its word does it once. */
export const findRisky = (path: OncePath, about: About) => (knowsOnce ? undefined : findUnsure(path, about));

/**
 * Asks again where the answer got lost, but only for the login that wanted it: the phone may have gone to another account meanwhile.
 * Where the service does not know the word, each call sends one request: a second one might be paid, too.
 */
export async function askTwice<At extends OncePath>(
  path: At,
  form: FormOf<At>,
  query?: Partial<FormOf<At>>,
  once: string = crypto.randomUUID(),
): Promise<Whole<At>> {
  const send = askWhole as (path: At, question: Question) => Promise<Whole<At>>;
  const ask = () => send(path, { form: knowsOnce ? { ...form, once } : form, query } as Question);
  return ask().catch((error) => {
    if (knowsOnce && isLost(error)) return ask();
    throw error;
  });
}

interface Wish<At extends OncePath> {
  about: About;
  spent?: Spending;
  query?: Partial<FormOf<At>>;
}

/** For what moves money, or things that cost some: whoever tries the same again after a lost answer means that one, also after a new start. */
export async function askOnce<At extends OncePath>(
  path: At,
  form: FormOf<At>,
  { about, spent, query }: Wish<At>,
): Promise<Whole<At>> {
  const { uid } = Session;
  const once = unsure.begin(unsure.nameOf(about, path), uid, spent);
  try {
    const answer = await askTwice(path, form, query, once);
    unsure.settle(once, uid);
    return answer;
  } catch (error) {
    if (isLost(error instanceof LoginEnded ? error.cause : error)) unsure.lose(once);
    else unsure.forget(once, uid);
    throw error;
  }
}
