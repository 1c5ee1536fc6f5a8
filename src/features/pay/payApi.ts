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

/** The form that describes a purchase to the service. */
export function formOf({ type, money, params }: Purchase) {
  const fields = Object.entries<string | number | bigint>(params).map(
    ([name, value]) => `"${name}":${typeof value === "string" ? JSON.stringify(value) : value}`,
  );
  return { type, money, params: `{${fields}}` };
}

/** Finds a lost payment from the balance. Only the service knows whether it has taken the money. */
export const findUnsurePayment = ({ about }: Purchase) =>
  about === undefined ? undefined : findLostRequest("pay/create", about);

/** Finds all lost requests for a purchase that may have been paid, also with a payment app. */
export const findLostPayments = (purchase: Purchase) => {
  const outside = pendingPayments.wishOf(purchase);
  const wishes = purchase.about === undefined ? [outside] : [requestJournal.nameOf(purchase.about, "pay/create"), outside];
  return wishes.flatMap((wish) => requestJournal.all(wish));
};

/** Pays from the balance. Returns the order's id, and whether it is paid. `isEarlier`: by an earlier request. */
export async function payByBalance(purchase: Purchase) {
  const isAgain = findUnsurePayment(purchase) !== undefined;
  const form = { platform: "available", ...formOf(purchase) };
  const about = purchase.about ?? requestName`${JSON.stringify(form)}`; // an order is named by its form, which contains its id
  const { data, paied, known } = await askIdempotent("pay/create", form, { about, spent: spendingOf(purchase, false) });
  return { isPaid: toBool(paied), id: toSerial(toObject(data).id), isEarlier: isAgain && toBool(known) };
}

/**
 * Gets the token for the payment page, or none if the order is paid. `again`: the order that the user tries to pay once more.
 * Returns the order's `id`, too, or "" if the service does not tell it yet.
 */
export async function requestPaymentToken(way: string, purchase: Purchase, again: Serial, signal: AbortSignal) {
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

/** Asks whether an order is paid, or closes it. Once its end is known, it is no longer pending. */
async function askEnd(path: "pay/return" | "pay/close", id: Serial, signal?: AbortSignal) {
  try {
    const isPaid = toBool((await askReply(path, { form: { id: id || "0" }, signal })).paied);
    if (isPaid || path === "pay/close") end(id);
    return isPaid;
  } catch (error) {
    if (isFinalRefusal(error)) end(id);
    // stays in `pendingPayments`, because some services refuse until the money has arrived
    else if (isRefusal(error) && path === "pay/return") over.add(id);
    throw error;
  }
}

export const askIfPaid = (id: Serial, signal?: AbortSignal) => askEnd("pay/return", id, signal);

const isUnanswered = (error: unknown) =>
  !isFinalRefusal(error) && (isUnsupportedRequest(error) || (error instanceof XhrError && error.code === "HttpStatus"));

/** Closes an order if the service can. "open": the order may still be paid. */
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
