import { askWhole, type Whole } from "./ask";
import { XhrError } from "./Xhr";

/** The service knows a word with these. */
type Path =
  "pay/create" | "pay/bankcash" | "pay/pooling" | "account/use" | "account/openbox" | "account/present" | "match/exchange";

/** Requests whose answers got lost, with the word that the service may know them by: it does each once. */
const unsure = new Map<string, string>();

/** Nobody knows what the service made of it. */
export const isLost = (error: unknown) => error instanceof XhrError && error.code !== "Api";

/** For what moves money, or things that cost some. A lost answer is asked for again, now and with the next try of the same. */
export async function askOnce<At extends Path>(path: At, form: Record<string, string | number>): Promise<Whole<At>> {
  const wish = path + JSON.stringify(form);
  const once = unsure.get(wish) ?? crypto.randomUUID();
  unsure.delete(wish); // the same gift twice at a time is two gifts
  const ask = () => askWhole<At>(path, { form: { ...form, once } });
  try {
    return await ask().catch((error) => {
      if (isLost(error)) return ask();
      throw error;
    });
  } catch (error) {
    if (isLost(error)) unsure.set(wish, once);
    throw error;
  }
}
