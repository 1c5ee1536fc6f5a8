import type { AccountSections } from "../../../wire/account";
import { api } from "../../server/api";
import { type Account, accountData } from "../../world/accounts";
import { presence } from "../../world/presence";
import { bannerPublishedAt, banners } from "../discovery/banners";
import { payeeStateFields } from "../pay/payees";
import { moneyOf } from "../pay/purse";

const sections: { [Name in keyof AccountSections]: (me: Account) => AccountSections[Name] } = {
  _money: moneyOf,
  _banner: () => Math.max(0, ...banners.map(bannerPublishedAt)),
  _orderservice: (me) => ({ service_forbidden: me.barredUntil, service_pause: Number(me.resting) }),
  _mobile: (me) => Number(me.mobile !== ""),
  _idcard: (me) => me.idcard,
  _safemobile: (me) => me.safeMobile,
  _bankcard: (me) => payeeStateFields(me)._bankcard,
  _alipay: (me) => payeeStateFields(me)._alipay,
};

api("account/sync", ({ me, form }) => {
  const wanted: Record<string, boolean | undefined> = form;
  const asked = Object.entries(sections).filter(([name]) => wanted[name.slice(1)]);
  return { ...accountData(me), ...Object.fromEntries(asked.map(([name, give]) => [name, give(me)])) };
});

api("account/available", ({ me, platform }) => ({
  available: me.money,
  money_order: 0,
  use: Number(platform === "ios"), // offers purchases in Apple's store, which allows no other way to buy coins
}));

api("account/here", ({ me, form: { minor } }) => {
  me.minor = minor;
  presence.look(me.uid);
});

api("profile/uploadSeeUids", () => {});
