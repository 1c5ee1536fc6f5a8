import type { PurchaseItem } from "../../../../wire/purchases";
import { getManager } from "../../../base/managers";
import { requestName } from "../../../base/requests/requestName";
import { Toast } from "../../../kit/dialogs/Toast";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";

type Envelope = PurchaseItem<"chat-package" | "group-package">;

/** Pays for an envelope and closes the form. The service then adds the envelope to the conversation. */
export async function payEnvelope(entry: Pick<Entry, "life" | "close">, money: number, envelope: Envelope) {
  const { type, params } = envelope;
  // names the payment without the greeting text, which the sender may change before he tries again
  const about = requestName`${type} ${"to" in params ? params.to : params.groupId} ${money}`;
  if (!(await getManager("pay").pay({ ...envelope, money, about }, entry.life))) return;
  Toast.show(R.string("chat_reward_suc"));
  entry.close();
}
