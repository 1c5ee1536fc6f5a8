import { randomUUID } from "node:crypto";
import { type Account, accounts } from "./accounts";
import { now, setWorldTimeout } from "./clock";
import { persistentMap } from "./kept";
import { Refusal } from "./Refusal";

/** The field for each kind of number. `mobile` belongs to one account; several may share a `safeMobile`. */
const fields = { bind: "mobile", safe_bind: "safeMobile" } as const;
type Binding = keyof typeof fields;

/** Numbers of closed accounts, each with the time until which it cannot open a new account. */
const retired = persistentMap<string, number>("retiredNumbers");
const retirement = 90 * 86_400_000;

const ownerOf = (mobile: string) => [...accounts.all.values()].find((account) => account.mobile === mobile);

/** All accounts that have this number, as their own or as their safe one. */
export const accountsWithPhone = (mobile: string) =>
  [...accounts.all.values()].filter((one) => mobile && (one.mobile === mobile || one.safeMobile === mobile));

function checkRetired(mobile: string) {
  if ((retired.get(mobile) ?? 0) > now()) throw new Refusal("该手机号已注销，90天内无法再次注册");
}

/** The account of a number. If there is none, creates one without a name and a picture. */
export function findOrCreateByMobile(mobile: string): Account {
  const owner = ownerOf(mobile);
  if (!owner) checkRetired(mobile);
  return owner ?? accounts.create({ mobile, role: 0, name: "", icon: "" });
}

/** One-time proofs that a user received a code on his present number, so that he may change it. */
const proofs = new Map<string, { uid: number; type: Binding }>();

export function createPhoneProof({ uid, ...me }: Account, type: Binding, mobile: string): string {
  if (!mobile || me[fields[type]] !== mobile) throw new Refusal("与当前绑定的手机号不一致");
  const proof = randomUUID();
  proofs.set(proof, { uid, type });
  setWorldTimeout(10 * 60_000, () => proofs.delete(proof));
  return proof;
}

export function bindPhoneNumber(me: Account, type: Binding, mobile: string, proof = "") {
  const field = fields[type];
  if (me[field] === mobile) throw new Refusal("该手机号就是当前绑定的号码");
  const { uid, type: proven } = proofs.get(proof) ?? {};
  if (me[field] && !(uid === me.uid && proven === type)) throw new Refusal("请先验证原手机号");
  if (type === "bind" && (ownerOf(mobile) ?? me) !== me) throw new Refusal("该手机号已绑定其他账号");
  if (type === "bind") checkRetired(mobile);
  proofs.delete(proof);
  if (type === "bind" && me.mobile) me.reboundAt = now();
  me[field] = mobile;
}

export function releasePhoneNumbers(me: Account) {
  if (me.mobile) retired.set(me.mobile, now() + retirement);
  Object.assign(me, { mobile: "", safeMobile: "" });
}
