/*
 * Loads the state of an account's closing, applies for it, and sends the user's final decision.
 */
import { toInt, toItems, toObject, toText } from "../../../base/read";
import { ask, askReply } from "../../../base/requests/ask";
import { recoverLostReply } from "../../../base/requests/recoverLostReply";

type CancellationState = "Normal" | "PendingApproval" | "Approved";

interface Cancellation {
  state: CancellationState;
  phone: string;
  /** Why the account cannot be closed yet, by the number of the condition. */
  obstacles: Map<number, string>;
}

export async function loadAccountClosing(signal: AbortSignal): Promise<Cancellation> {
  // The phone comes beside `data` in the reply, not inside it, hence `askReply`.
  const { data, phone } = await askReply("account/cancelstatus", { form: {}, signal });
  const { status, obstacles } = toObject(data);
  // A status other than "1" or "2" counts as "Normal", so an unknown one shows the conditions
  // again.
  const state = toText(status) === "1" ? "PendingApproval" : toText(status) === "2" ? "Approved" : "Normal";
  const wrong = toItems(obstacles, ({ no, why }) => [toInt(no), toText(why)] as const);
  return { state, phone: toText(phone), obstacles: new Map(wrong) };
}

/**
 * If the reply gets lost, the state tells whether the application arrived: "Normal" gives
 * undefined, and the others give `true`.
 */
export const requestAccountClosing = (answer: { mobile: string; code: string }, life: AbortSignal) =>
  recoverLostReply<unknown>(ask("account/cancel", { form: answer }), async () =>
    (await loadAccountClosing(life)).state === "Normal" ? undefined : true,
  );

export const decideAccountClosing = (op: "confirm" | "cancel") => ask("account/cancelconfirm", { form: { op } });
