import { System } from "../../../base/phone/System";
import { toBool, toInt, toObject, toText } from "../../../base/read";
import type { FullReply } from "../../../base/requests/ask";
import type { FormOf } from "../../../base/requests/RequestOptions";
import { Xhr } from "../../../base/requests/Xhr";
import { isRefusal, XhrError } from "../../../base/requests/XhrError";
import { LoginEnded } from "../../../base/session/LoginEnded";

type Path = "iap" | "restoreIap" | "reportIapFailure";

/** Sends a request to the host for payments. */
async function post<At extends Path>(path: At, form: FormOf<`pay./pay/${At}`>) {
  const { value } = await Xhr.postJson(`${System.payDomain}pay/${path}`, form, { throwOnError: true });
  const reply = toObject(value);
  if (reply.success === false) throw new LoginEnded(toText(reply.msg));
  return reply as FullReply<`pay./pay/${At}`> & { success?: unknown };
}

/** Has a receipt credited. Only a clear `success` counts, because the store never offers a finished purchase again. */
export async function creditReceipt(receipt: string) {
  const { success } = await post("iap", { data: receipt });
  if (!toBool(success)) throw new XhrError("Json");
}

export interface RestoreResult {
  isDone: boolean;
  /** The products that were credited now, if the service tells them. */
  products?: string[];
  text: string;
}

/** Has a waiting receipt credited. The service refuses that of another account. */
export async function creditWaitingReceipt(receipt: string): Promise<RestoreResult> {
  try {
    const { ok, data, products } = await post("restoreIap", { data: receipt });
    return {
      isDone: toInt(ok) > 0,
      ...(Array.isArray(products) && { products: products.map((id) => toText(id)) }),
      text: toText(data),
    };
  } catch (error) {
    if (isRefusal(error)) return { isDone: false, text: error.message };
    throw error;
  }
}

export const reportStoreFailure = (failure: { code: string; message: string }) => post("reportIapFailure", failure);
