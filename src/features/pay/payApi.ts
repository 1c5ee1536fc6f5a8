import { askWhole } from "../../base/ask";
import type { Purchase } from "../../base/managers";
import { toBool, toInt, toMap, toText } from "../../base/read";
import { XhrError } from "../../base/Xhr";

const formOf = (platform: string, { type, money, params = {} }: Purchase) => ({
  platform,
  type,
  money,
  params: JSON.stringify(params),
});

/** Purchases whose answers got lost, with the word that the service may know them by: it takes the money for each word once. */
const unsure = new Map<string, string>();

/** From the balance. Gives whether it is paid, and the payment's number. */
export async function payByBalance(purchase: Purchase) {
  const form = formOf("available", purchase);
  const wish = JSON.stringify(form);
  const once = unsure.get(wish) ?? crypto.randomUUID();
  unsure.delete(wish); // the same gift twice at a time is two gifts
  const ask = () => askWhole("pay/create", { form: { ...form, once } });
  const isLost = (error: unknown) => error instanceof XhrError && error.code !== "Api";
  try {
    const { data, paied } = await ask().catch((error) => {
      if (isLost(error)) return ask();
      throw error;
    });
    return { isPaid: toBool(paied), id: toInt(toMap(data).id) };
  } catch (error) {
    if (isLost(error)) unsure.set(wish, once);
    throw error;
  }
}

/** What opens the payment page, once. */
export async function askToken(way: string, purchase: Purchase, signal: AbortSignal) {
  const { data, id } = await askWhole("pay/token", { form: formOf(way, purchase), signal });
  return { token: toText(data), id: toInt(id) };
}

export const isPaid = async (id: number, signal: AbortSignal) =>
  toBool((await askWhole("pay/return", { form: { id }, signal })).paied);
