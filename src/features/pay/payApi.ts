import { askWhole, type Whole } from "../../base/ask";
import type { Purchase } from "../../base/managers";
import { toBool, toInt, toMap, toText } from "../../base/read";
import { XhrError } from "../../base/Xhr";

/** Payments whose answers got lost, with the word that the service may know them by: it takes the money for each word once. */
const unsure = new Map<string, string>();

/** Nobody knows what the service made of it. */
export const isLost = (error: unknown) => error instanceof XhrError && error.code !== "Api";

/** For what moves money. A lost answer is asked for again, now and with the next try of the same. */
export async function askOnce<At extends "pay/create" | "pay/bankcash">(
  path: At,
  form: Record<string, string | number>,
): Promise<Whole<At>> {
  const wish = path + JSON.stringify(form);
  const once = unsure.get(wish) ?? crypto.randomUUID();
  unsure.delete(wish); // the same gift twice at a time is two gifts
  const ask = () => askWhole(path, { form: { ...form, once } });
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

const formOf = (platform: string, { type, money, params = {} }: Purchase) => ({
  platform,
  type,
  money,
  params: JSON.stringify(params),
});

/** From the balance. Gives whether it is paid, and the payment's number. */
export async function payByBalance(purchase: Purchase) {
  const { data, paied } = await askOnce("pay/create", formOf("available", purchase));
  return { isPaid: toBool(paied), id: toInt(toMap(data).id) };
}

/** What opens the payment page, once. `again`: the order that the user tries to pay once more; no token comes when it is paid. */
export async function askToken(way: string, purchase: Purchase, again: number, signal: AbortSignal) {
  const { data, id } = await askWhole("pay/token", { form: { ...formOf(way, purchase), id: again }, signal });
  return { token: toText(data), id: toInt(id) };
}

export const isPaid = async (id: number, signal: AbortSignal) =>
  toBool((await askWhole("pay/return", { form: { id }, signal })).paied);

/** From now on nothing is taken for it. Tells whether it was paid before. */
export const closeOrder = async (id: number, signal: AbortSignal) =>
  toBool((await askWhole("pay/close", { form: { id }, signal })).paied);
