import { toInt, toList, toMap, toText } from "../../../base/read";
import { System } from "../../../base/System";
import { Xhr } from "../../../base/Xhr";

/** The host for payments answers these. */
const post = async (path: string, form: Record<string, string>) =>
  toMap((await Xhr.postJson(`${System.payDomain}pay/${path}`, form, { throwOnError: true })).value);

export async function credit(receipt: string) {
  const { success, msg } = await post("iap", { data: receipt });
  if (success !== true) throw new Error(toText(msg));
}

/** What came of it: `products` are those that had not been credited before. */
export interface Restored {
  isDone: boolean;
  products: string[];
  text: string;
}

export async function creditAgain(receipts: string): Promise<Restored> {
  const { success, ok, data, products, msg } = await post("restoreIap", { data: receipts });
  return {
    isDone: toInt(ok) > 0,
    products: toList(products).map((id) => toText(id)),
    text: toText(success === true ? data : msg),
  };
}

export const reportFailure = (failure: { code: string; message: string }) => post("reportIapFailure", failure);
