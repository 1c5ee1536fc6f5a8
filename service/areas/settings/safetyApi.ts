import type { AccountChoice } from "../../../wire/settings";
import { api, publicApi, ReplyWithExtras } from "../../server/api";
import { bindPhoneNumber, createPhoneProof } from "../../world/accountPhones";
import { type Account, accounts, isClosed } from "../../world/accounts";
import { setWorldTimeout } from "../../world/clock";
import { Refusal } from "../../world/Refusal";
import { redeemSmsCode } from "../../world/sentSms";
import { enterAccount } from "../login/loginApi";
import { bindingsOf, unbindOutside } from "../login/outsideLogins";
import { smallAccount } from "./settingsApi";

// `type` is the number to change: "bind" the login number, "safe_bind" the safe one. The codes for both have the type "bind".
api("account/setvalidcode", ({ me, form: { mobile, code, type }, device }) => {
  redeemSmsCode({ mobile, code, type: "bind" }, { me, device });
  return { token: createPhoneProof(me, type, mobile) };
});

api("account/setvalidbind", ({ me, form: { mobile, code, type, token }, device }) => {
  redeemSmsCode({ mobile, code, type: "bind" }, { me, device });
  bindPhoneNumber(me, type, mobile, token);
  return { token: "" };
});

api("account/setunbind", ({ me, form: { type, key } }) => unbindOutside(me, type, key));

/** The accounts that a user may choose from after a verified code, by the token in the response. */
const lists = new Map<string, number[]>();

function safeAccount(account: Account): AccountChoice {
  const { platform, nickname } = bindingsOf(account)[0] ?? { platform: "phone", nickname: "" };
  return account.mobile
    ? { ...smallAccount(account), platform: "phone", nickname: "", mobile: account.mobile }
    : { ...smallAccount(account), platform, nickname, mobile: "" };
}

publicApi("account/safelogin", ({ me, form: { mobile, code = "", uid, token = "", dtoken }, device }) => {
  // a token replaces the code, but only for the accounts that were listed with it
  const chosen = uid === undefined ? undefined : lists.get(token);
  lists.delete(token);
  if (!chosen) redeemSmsCode({ mobile, code, type: "safe_bind", dtoken }, { me, device });
  const found = [...accounts.all.values()].filter((one) => mobile && one.safeMobile === mobile && !isClosed(one));
  if (uid !== undefined) {
    const account = found.find((one) => one.uid === uid && (!chosen || chosen.includes(one.uid)));
    if (!account) throw new Refusal("该安全手机号未绑定此账号");
    return enterAccount(account, device, dtoken);
  }
  const key = crypto.randomUUID();
  lists.set(
    key,
    found.map((one) => one.uid),
  );
  setWorldTimeout(10 * 60_000, () => lists.delete(key));
  return new ReplyWithExtras(found.map(safeAccount), { token: key });
});
