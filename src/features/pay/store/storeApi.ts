import { System } from "../../../base/phone/System";
import { toInt, toList, toMap, toText } from "../../../base/read";
import { LoginEnded } from "../../../base/requests/ask";
import { Xhr } from "../../../base/requests/Xhr";

/** The host for payments answers these. */
async function post(path: string, form: Record<string, string>) {
  const { value } = await Xhr.postJson(`${System.payDomain}pay/${path}`, form, { throwOnError: true });
  const reply = toMap(value);
  if (reply.success !== true) throw new LoginEnded(toText(reply.msg));
  return reply;
}

export const credit = (receipt: string) => post("iap", { data: receipt });

/** What came of it: `products` are those that had not been credited before. */
export interface Restored {
  isDone: boolean;
  products: string[];
  text: string;
}

export async function creditAgain(receipts: string): Promise<Restored> {
  const { ok, data, products } = await post("restoreIap", { data: receipts });
  return {
    isDone: toInt(ok) > 0,
    products: toList(products).map((id) => toText(id)),
    text: toText(data),
  };
}

export const reportFailure = (failure: { code: string; message: string }) => post("reportIapFailure", failure);
