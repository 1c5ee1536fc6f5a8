import { getManager, type Purchase } from "../../../base/managers";
import { toInt } from "../../../base/read";
import { requestName } from "../../../base/requests/requestName";
import { Toast } from "../../../kit/dialogs/Toast";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";

/** The service brings the envelope into the conversation once it is paid. */
export async function payEnvelope(entry: Pick<Entry, "life" | "close">, purchase: Omit<Purchase, "about">) {
  const { to, groupId } = purchase.params ?? {};
  const about = requestName`${purchase.type} ${toInt(to ?? groupId)} ${purchase.money}`; // who tries again may have another wish for them
  if (!(await getManager("pay").pay({ ...purchase, about }, entry.life))) return;
  Toast.show(R.string("chat_reward_suc"));
  entry.close();
}
