import type { GuessAct } from "../../../wire/guess";
import type { JubenAct } from "../../../wire/juben";
import type { UnderAct } from "../../../wire/under";
import type { WolfAct } from "../../../wire/wolf";
import { knowsOnce } from "../deployment";
import { Session } from "../session/Session";
import { askWhole, LoginEnded, type Whole } from "./ask";
import type { FormOf, Question } from "./Question";
import { isLost } from "./XhrError";

/** The local service knows a word with these. */
type OncePath =
  | "pay/create"
  | "pay/bankcash"
  | "pay/pooling"
  | "account/use"
  | "account/openbox"
  | "account/present"
  | "match/exchange"
  | "order/create"
  | "order/send"
  | "order/vote2"
  | "group/create"
  | "juben/clue"
  | GuessAct
  | JubenAct
  | UnderAct
  | WolfAct;

/** Requests whose answers got lost, with the word that the service may know them by: it does each once. */
const unsure = new Map<string, string>();
/** After so long whoever wants the same has seen what became of it, and means another one. */
const patience = 600_000;

const nameOf = (path: OncePath, about: string) => `${Session.uid} ${path} ${about}`;

/** A try of it got lost, and none since has had an answer. */
export const isUnsure = (path: OncePath, about: string) => unsure.has(nameOf(path, about));

/**
 * For what moves money, or things that cost some. A lost answer is asked for again, now and with the next try of the same,
 * but only by the login that wanted it: the phone may have gone to another account meanwhile.
 * `about` tells what is the same, where a form may change meanwhile.
 * Where the service does not know the word, each call sends one request: a second one might be paid, too.
 */
export async function askOnce<At extends OncePath>(
  path: At,
  form: FormOf<At>,
  about = JSON.stringify(form),
  query?: Partial<FormOf<At>>,
): Promise<Whole<At>> {
  const send = askWhole as (path: At, question: Question) => Promise<Whole<At>>;
  if (!knowsOnce) return send(path, { form, query } as Question);
  const wish = nameOf(path, about);
  const once = unsure.get(wish) ?? crypto.randomUUID();
  unsure.delete(wish); // the same gift twice at a time is two gifts
  const ask = () => send(path, { form: { ...form, once }, query } as Question);
  try {
    return await ask().catch((error) => {
      if (isLost(error)) return ask();
      throw error;
    });
  } catch (error) {
    if (isLost(error instanceof LoginEnded ? error.cause : error)) {
      unsure.set(wish, once);
      setTimeout(() => unsure.get(wish) === once && unsure.delete(wish), patience);
    }
    throw error;
  }
}
