import { toMap, toText } from "../../../base/read";
import { ask, askWhole } from "../../../base/requests/ask";

type CancellationState = "Normal" | "PendingApproval" | "Approved";

export async function loadCancellation(signal: AbortSignal): Promise<{ state: CancellationState; phone: string }> {
  const { data, phone } = await askWhole("account/cancelstatus", { form: {}, signal });
  const status = toText(toMap(data).status);
  return { state: status === "1" ? "PendingApproval" : status === "2" ? "Approved" : "Normal", phone: toText(phone) };
}

export const applyToCancel = (answer: { mobile: string; code: string }) => ask("account/cancel", { form: answer });

export const endCancellation = (op: "confirm" | "cancel") => ask("account/cancelconfirm", { form: { op } });
