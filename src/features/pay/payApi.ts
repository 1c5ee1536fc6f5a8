import { askWhole } from "../../base/ask";
import type { Purchase } from "../../base/managers";
import { toBool, toInt, toMap, toText } from "../../base/read";

const formOf = (platform: string, { type, money, params = {} }: Purchase) => ({
  platform,
  type,
  money,
  params: JSON.stringify(params),
});

/** From the balance. Gives whether it is paid, and the payment's number. */
export async function payByBalance(purchase: Purchase) {
  const { data, paied } = await askWhole("pay/create", { form: formOf("available", purchase) });
  return { isPaid: toBool(paied), id: toInt(toMap(data).id) };
}

/** What opens the payment page, once. */
export async function askToken(way: string, purchase: Purchase, signal: AbortSignal) {
  const { data, id } = await askWhole("pay/token", { form: formOf(way, purchase), signal });
  return { token: toText(data), id: toInt(id) };
}

export const isPaid = async (id: number, signal: AbortSignal) =>
  toBool((await askWhole("pay/return", { form: { id }, signal })).paied);
