import type { Serial } from "../../../wire/requestSchema";
import type { Purchase } from "../../base/managers";
import { toBool, toObject, toSerial, toText } from "../../base/read";
import { askReply } from "../../base/requests/ask";
import { askIdempotent, findLostRequest } from "../../base/requests/askIdempotent";
import { requestJournal } from "../../base/requests/requestJournal";
import { requestName } from "../../base/requests/requestName";
import { isRefusal, isUnsupportedRequest, XhrError } from "../../base/requests/XhrError";
import { isFinalRefusal } from "./isFinalRefusal";
import { spendingOf } from "./lost/spendingOf";
import { pendingPayments } from "./pendingPayments";

/** What is bought, as the service is told of it. */
export function formOf({ type, money, params = {} }: Purchase) {
  const fields = Object.entries(params).map(
    ([name, value]) => `"${name}":${typeof value === "string" ? JSON.stringify(value) : value}`,
  );
  return { type, money, params: `{${fields}}` };
}

/** A try that may be paid from the balance already: only the service knows. */
export const findUnsurePayment = ({ about }: Purchase) =>
  about === undefined ? undefined : findLostRequest("pay/create", about);

/** All tries of it that may be paid already, also with another app. */
export const findLostPayments = (purchase: Purchase) => {
  const outside = pendingPayments.wishOf(purchase);
  const wishes = purchase.about === undefined ? [outside] : [requestJournal.nameOf(purchase.about, "pay/create"), outside];
  return wishes.flatMap((wish) => requestJournal.all(wish));
};

/** From the balance. Gives whether it is paid, and the payment's number. `isEarlier`: nothing was bought but what a tap before this one had paid. */
export async function payByBalance(purchase: Purchase) {
  const isAgain = findUnsurePayment(purchase) !== undefined;
  const form = { platform: "available", ...formOf(purchase) };
  const about = purchase.about ?? requestName`${JSON.stringify(form)}`; // an order's number stands in it
  const { data, paied, known } = await askIdempotent("pay/create", form, { about, spent: spendingOf(purchase, false) });
  return { isPaid: toBool(paied), id: toSerial(toObject(data).id), isEarlier: isAgain && toBool(known) };
}

/**
 * What opens the payment page. `again`: the order that the user tries to pay once more; no token comes when it is paid.
 * `id`: the order's, or none where the service does not say it yet.
 */
export async function askToken(way: string, purchase: Purchase, again: Serial, signal: AbortSignal) {
  const form = { platform: way, ...formOf(purchase), ...(again && { id: again }) };
  const { data, id } = await askReply("pay/token", { form, signal });
  return { token: toText(data), id: toSerial(id) };
}

const over = new Set<Serial>();
export const isPaymentOver = (id: Serial) => over.has(id);

function end(id: Serial) {
  over.add(id);
  pendingPayments.forget(id);
}

/** An order whose end is known here is remembered no more. */
async function askEnd(path: "pay/return" | "pay/close", id: Serial, signal?: AbortSignal) {
  try {
    const isPaid = toBool((await askReply(path, { form: { id: id || "0" }, signal })).paied);
    if (isPaid || path === "pay/close") end(id);
    return isPaid;
  } catch (error) {
    if (isFinalRefusal(error)) end(id);
    else if (isRefusal(error) && path === "pay/return") over.add(id); // remembered, as some services refuse until the money has come
    throw error;
  }
}

export const askIfPaid = (id: Serial, signal?: AbortSignal) => askEnd("pay/return", id, signal);

/**
 * From now on nothing is taken for it. Tells whether it was paid before. Many services know no such question, and say so in words
 * that mean nothing to who has given up: there it stays open, and remembered.
 */
export const cancelPaymentOrder = (id: Serial, signal: AbortSignal) =>
  askEnd("pay/close", id, signal).catch((error) => {
    if (isUnsupportedRequest(error) && !isFinalRefusal(error)) return false;
    throw error;
  });

const isUnanswered = (error: unknown) =>
  !isFinalRefusal(error) && (isUnsupportedRequest(error) || (error instanceof XhrError && error.code === "HttpStatus"));

/** Closes an order if the service can. "open": it may still be paid. */
export async function endPaymentOrder(id: Serial, signal: AbortSignal): Promise<"paid" | "closed" | "open"> {
  for (const path of ["pay/close", "pay/return"] as const) {
    try {
      if (await askEnd(path, id, signal)) return "paid";
      if (path === "pay/close") return "closed";
    } catch (error) {
      if (!isUnanswered(error)) throw error;
    }
  }
  return "open";
}
