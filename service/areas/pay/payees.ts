import type { Payee } from "../../../wire/earnings";
import { type Account, accountData, accounts } from "../../world/accounts";
import { now, setWorldTimeout } from "../../world/clock";
import { maskedIdentityOf } from "../../world/identities";
import { persistentMap } from "../../world/kept";
import { Refusal } from "../../world/Refusal";
import { sendCommand } from "../chat/messages";

const payees = persistentMap<number, Payee & { at: number }>("payees");
const review = 30_000;

/** The state of the user's payee. 0: none, 1: in review, 2: the name differs from that of the identity check, 3: accepted. */
export function payeeState(me: Account): 0 | 1 | 2 | 3 {
  const payee = payees.get(me.uid);
  if (!payee) return 0;
  if (payee.at + review > now()) return 1;
  return payee.name === maskedIdentityOf(me).name ? 3 : 2;
}

export function payeeOf({ uid }: Account): Payee {
  const { at: _, ...payee } = payees.get(uid) ?? { at: 0, ...nobody };
  return payee;
}
const nobody: Payee = { name: "", bankname: "", banknum: "", bankprov: "", bankcity: "", bankposition: "", alicard: "" };

export function setPayee(me: Account, payee: Payee) {
  if (me.idcard < 3) throw new Refusal("请先完成身份认证");
  if (Object.values(payee).some((text) => !text.trim() || text.length > 64)) throw new Refusal("信息没有填完整");
  if (!/^\d{12,32}$/.test(payee.banknum)) throw new Refusal("银行卡号有误");
  payees.set(me.uid, { ...payee, at: now() });
  tell(me);
  const { uid } = me;
  setWorldTimeout(review, () => tell(accounts.get(uid)));
}

export const forgetPayee = ({ uid }: Account) => void payees.delete(uid);

/** Updates the phone at once, so that the wallet allows withdrawals. */
const tell = (me: Account | undefined) => me && sendCommand(me.uid, "sync", { ...accountData(me), ...payeeStateFields(me) });

export function payeeStateFields(me: Account) {
  const state = payeeState(me);
  return { _bankcard: state, _alipay: Number(state === 3) };
}
