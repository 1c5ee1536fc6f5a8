/*
 * Connects the requests about payout details, withdrawals, guilds and fame to the modules that do
 * the work; the handlers mostly rename and reshape fields.
 */
import { api } from "../server/api";
import { askForFame, fameOf } from "../world/fame";
import { joinGuild } from "../world/guilds";
import { papersOf } from "../world/identities";
import { payeeOf, payeeState, setPayee } from "../world/money/payees";
import { pool, terms, withdraw } from "../world/money/withdrawals";

api("account/bankcard", ({ me }) => {
  const { name: cardname, number: cardnum } = papersOf(me);
  // The later fields win over any of the same name from `payeeOf`.
  return { ...payeeOf(me), cardname, cardnum, state: payeeState(me) };
});

api("account/bankcardset", ({ me, form }) => {
  const { name = "", bankname = "", banknum = "", bankcity: place = "", bankposition = "", alicard = "" } = form;
  // The form sends both parts in one field: "浙江,杭州" becomes province 浙江 and city 杭州. Without a
  // comma, all of it is taken as the province.
  const [bankprov = "", bankcity = ""] = place.split(",");
  setPayee(me, { name, bankname, banknum, bankprov, bankcity, bankposition, alicard });
});

api("account/bankcash", ({ me }) => {
  const { name, bankname, banknum, alicard } = payeeOf(me);
  // Two balances go out under similar names: `money_cash` is the cash, `money_cash_b` the charm.
  return { name, bankname, banknum, alicard, money_cash: me.cash, money_cash_b: me.charm, ...terms };
});

api("pay/bankcash", ({ me, form }) => withdraw(me, Number(form.money), form.name ?? "", form.cash_from));
api("pay/pooling", ({ me, form }) => pool(me, form.cash_from));
api("broker/join", ({ me, form }) => `已加入${joinGuild(me, form.bid ?? "").name}`);
api("account/hotStatus", ({ me }) => fameOf(me));
api("account/hotRequest", ({ me, form }) => askForFame(me, form.request ?? ""));
