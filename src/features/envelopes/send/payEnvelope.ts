import { getManager, type Purchase } from "../../../base/managers";
import { toInt } from "../../../base/read";
import { requestName } from "../../../base/requests/requestName";
import { Toast } from "../../../kit/dialogs/Toast";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";

/** Pays for an envelope and closes the form. The service then adds the envelope to the conversation. */
export async function payEnvelope(entry: Pick<Entry, "life" | "close">, purchase: Omit<Purchase, "about">) {
  const { to, groupId } = purchase.params ?? {};
  // names the payment without the greeting text, which the sender may change before he tries again
  const about = requestName`${purchase.type} ${toInt(to ?? groupId)} ${purchase.money}`;
  if (!(await getManager("pay").pay({ ...purchase, about }, entry.life))) return;
  Toast.show(R.string("chat_reward_suc"));
  entry.close();
}
