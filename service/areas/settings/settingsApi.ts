/*
 * Serves the settings page and stores its switches directly on the account. `accountsOf` gathers
 * the accounts that share a safe number, both for the list on the page and as the limit for
 * changing to another account. An account without a safe number is linked to itself only. Some
 * switches are stored inverted or as 1 and 2, so reading in `account/setinfo` and writing in the
 * other endpoints must be changed together.
 */
import type { LinkedAccount } from "../../../wire/settings";
import { api } from "../../server/api";
import { type Account, accounts, isClosed } from "../../world/accounts";
import { now } from "../../world/clock";
import { hasUsedDevice } from "../../world/devices";
import { presence } from "../../world/presence";
import { Refusal } from "../../world/Refusal";
import { enterAccount } from "../login/loginApi";
import { bindingsOf } from "../login/outsideLogins";
import { guildOf } from "../pay/guilds";
import { moneyOf } from "../pay/purse";

/** All accounts with the same safe number. */
const accountsOf = (me: Account) =>
  [...accounts.all.values()].filter((one) => one === me || (me.safeMobile && one.safeMobile === me.safeMobile && !isClosed(one)));

export const smallAccount = ({ uid, name, icon }: Account): LinkedAccount => ({
  uid,
  name,
  icon,
  online: Number(presence.isOnline(uid)),
  online_diff: presence.lastSeenAgo(uid),
});

/** A user's guild. Its head also gets the link to its page. */
function guildInfo(me: Account, origin: string) {
  const guild = guildOf(me);
  // Without a guild this compares undefined with the uid and gives false, so the malformed `page`
  // is not returned.
  const leads = guild?.head === me.uid;
  const page = `${origin.replace("//api.", "//pc.")}/guild/${guild?.id}`;
  return { bid: guild?.id ?? 0, brokerAdmin: Number(leads), brokerUrl: leads ? page : "" };
}

api("account/setinfo", ({ me, origin }) => ({
  mobile: me.mobile,
  safe_mobile: me.safeMobile,
  role: me.role,
  idcard: me.idcard,
  money: moneyOf(me),
  ptdata: bindingsOf(me),
  small_accounts: accountsOf(me)
    .sort((a, b) => Number(b === me) - Number(a === me))
    .map(smallAccount),
  ...guildInfo(me, origin),
  stranger_msg_show: 1,
  stranger_msg: Number(me.strangers),
  push_wakeup_chat: me.matches || 1,
  close_box_receive: Number(!me.boxes),
}));

// Pausing needs only the role. Taking orders again also needs a phone number, identity level 3 and
// no current ban.
api("account/certSettingSimple", ({ me, form: { service_pause: rests } }) => {
  if (me.role < 2) throw new Refusal("认证后才能接受邀约");
  if (!rests && !(me.mobile && me.idcard >= 3)) throw new Refusal("需要设置身份认证信息才能开启邀约");
  // `barredUntil` is in seconds, but `now()` is in milliseconds.
  if (!rests && me.barredUntil * 1000 > now()) throw new Refusal("你已经被管理员禁止接单");
  me.resting = rests;
});

api("account/strangermsg", ({ me, form: { value } }) => {
  me.strangers = value;
});

// 2 means no matches and 1 means matches. An account that never chose reads as 1.
api("account/pushwakeupMsg", ({ me, form: { value } }) => {
  me.matches = value ? 2 : 1;
});

api("account/closeboxreceive", ({ me, form: { value } }) => {
  me.boxes = !value;
});

/** Changes to another account with the same safe number. Needs no code on a device that this account has logged in on. */
api("account/smallaccountlogin", ({ me, form: { target, dtoken }, device }) => {
  const account = accountsOf(me).find(({ uid }) => uid === target);
  // `dtoken` is checked against the current account, not the target.
  if (!account || !hasUsedDevice(me, dtoken)) throw new Refusal("请验证安全手机号后登录");
  return enterAccount(account, device, dtoken);
});
