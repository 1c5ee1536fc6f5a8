import { toInt, toItems, toMap, toText } from "../../../base/read";
import { ask, askWhole } from "../../../base/requests/ask";
import { unlessDone } from "../../../base/requests/unlessDone";

type CancellationState = "Normal" | "PendingApproval" | "Approved";

interface Cancellation {
  state: CancellationState;
  phone: string;
  /** What is still wrong, by the number of the condition. */
  obstacles: Map<number, string>;
}

export async function loadCancellation(signal: AbortSignal): Promise<Cancellation> {
  const { data, phone } = await askWhole("account/cancelstatus", { form: {}, signal });
  const { status, obstacles } = toMap(data);
  const state = toText(status) === "1" ? "PendingApproval" : toText(status) === "2" ? "Approved" : "Normal";
  const wrong = toItems(obstacles, ({ no, why }) => [toInt(no), toText(why)] as const);
  return { state, phone: toText(phone), obstacles: new Map(wrong) };
}

export const applyToCancel = (answer: { mobile: string; code: string }, life: AbortSignal) =>
  unlessDone<unknown>(ask("account/cancel", { form: answer }), async () =>
    (await loadCancellation(life)).state === "Normal" ? undefined : true,
  );

export const endCancellation = (op: "confirm" | "cancel") => ask("account/cancelconfirm", { form: { op } });
