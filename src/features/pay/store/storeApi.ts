import { System } from "../../../base/phone/System";
import { toBool, toInt, toObject, toText } from "../../../base/read";
import type { FullReply } from "../../../base/requests/ask";
import type { FormOf } from "../../../base/requests/RequestOptions";
import { Xhr } from "../../../base/requests/Xhr";
import { isRefusal, XhrError } from "../../../base/requests/XhrError";
import { LoginEnded } from "../../../base/session/LoginEnded";

type Path = "iap" | "restoreIap" | "reportIapFailure";

/** The host for payments answers these. */
async function post<At extends Path>(path: At, form: FormOf<`pay./pay/${At}`>) {
  const { value } = await Xhr.postJson(`${System.payDomain}pay/${path}`, form, { throwOnError: true });
  const reply = toObject(value);
  if (reply.success === false) throw new LoginEnded(toText(reply.msg));
  return reply as FullReply<`pay./pay/${At}`> & { success?: unknown };
}

/** Only a yes is one: what the store has finished it never offers again. */
export async function creditReceipt(receipt: string) {
  const { success } = await post("iap", { data: receipt });
  if (!toBool(success)) throw new XhrError("Json");
}

export interface Restored {
  isDone: boolean;
  /** What had not been credited before, where the service says it. */
  products?: string[];
  text: string;
}

/** Another account's receipt is refused. */
export async function creditAgain(receipt: string): Promise<Restored> {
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

export const reportFailure = (failure: { code: string; message: string }) => post("reportIapFailure", failure);
