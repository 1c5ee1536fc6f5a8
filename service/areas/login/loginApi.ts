import type { AccountFacts, LoginData } from "../../../wire/login";
import { type ApiRequest, publicApi } from "../../server/api";
import { bindPhoneNumber, findOrCreateByMobile } from "../../world/accountPhones";
import { type Account, accountData, logIn } from "../../world/accounts";
import { recordDeviceLogin } from "../../world/devices";
import { Refusal } from "../../world/Refusal";
import { redeemSmsCode, sendSmsCode } from "../../world/sentSms";
import { bindOutside, findOrCreateByGrant, type OutsideApp } from "./outsideLogins";
import { redeemOperatorToken } from "./phoneNumbers";

export const enterAccount = (account: Account, device: string, dtoken = ""): LoginData => ({
  ...logIn(account, device),
  dtoken: recordDeviceLogin(account, dtoken),
});

/** The account data as the user himself gets it: without the uid. */
export function ownFacts(me: Account): AccountFacts {
  const { uid: _, ...facts } = accountData(me);
  return facts;
}

function loggedIn(me: Account | undefined): Account {
  if (!me) throw new Refusal("请先登录");
  return me;
}

/** Sends a verification code. Only binding a number needs a login. */
publicApi("account/sendVerifyCode", ({ me, form: { mobile, type }, device, address }) => {
  if (type === "bind") loggedIn(me);
  return sendSmsCode(mobile, type, device, address);
});

publicApi("account/login", ({ me, form, device }) => {
  const { mobile, type, dtoken } = form;
  if (type === "login") {
    redeemSmsCode(form, { me, device });
    return enterAccount(findOrCreateByMobile(mobile), device, dtoken);
  }
  const owner = loggedIn(me);
  redeemSmsCode(form, { me, device });
  bindPhoneNumber(owner, type, mobile);
  return ownFacts(owner);
});

publicApi("account/onekeylogin", ({ me, form, device }) => {
  const owner = form.type === "bind" ? loggedIn(me) : undefined;
  const mobile = redeemOperatorToken(form.token);
  if (!mobile) throw new Refusal("本机号码验证已失效，请重试");
  if (!owner) return enterAccount(findOrCreateByMobile(mobile), device, form.dtoken);
  bindPhoneNumber(owner, "bind", mobile);
  return ownFacts(owner);
});

type Visit = ApiRequest<Account | undefined, "account/wechatLogin" | "account/qqLogin">;

function enterFrom(app: OutsideApp, code: string, { me, form: { type, dtoken }, device }: Visit) {
  if (type === "login") return enterAccount(findOrCreateByGrant(app, code), device, dtoken);
  const owner = loggedIn(me);
  bindOutside(app, code, owner);
  return ownFacts(owner);
}
publicApi("account/wechatLogin", (asked) => enterFrom("wechat", asked.form.code, asked));
publicApi("account/qqLogin", (asked) => enterFrom("qq", asked.form.t, asked));
