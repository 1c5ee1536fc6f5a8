import { webPage } from "../../pages/webPage";
import { api } from "../../server/api";
import { httpApp } from "../../server/httpApp";
import { maskedIdentityOf } from "../../world/identities";
import { applyForFame, fameApplicationOf } from "./fame";
import { guildById, guildSizeOf, joinGuild } from "./guilds";
import { payeeOf, payeeState, setPayee } from "./payees";
import { collectIncomeForGuild, withdrawalTerms, withdrawIncome } from "./withdrawals";

api("account/bankcard", ({ me }) => {
  const { name: cardname, number: cardnum } = maskedIdentityOf(me);
  return { ...payeeOf(me), cardname, cardnum, state: payeeState(me) };
});

api("account/bankcardset", ({ me, form }) => {
  const { name, bankname, banknum, bankposition, alicard } = form;
  const [bankprov = "", bankcity = ""] = form.bankcity.split(",");
  setPayee(me, { name, bankname, banknum, bankprov, bankcity, bankposition, alicard });
});

api("account/bankcash", ({ me }) => {
  const { name, bankname, banknum, alicard } = payeeOf(me);
  return { name, bankname, banknum, alicard, money_cash: me.cash, money_cash_b: me.charm, ...withdrawalTerms };
});

api("pay/bankcash", ({ me, form, once }) => {
  once(() => withdrawIncome(me, form.money, form.name, form.cash_from));
});
api("pay/pooling", ({ me, form, once }) => {
  once(() => collectIncomeForGuild(me, form.cash_from));
});
api("broker/join", ({ me, form }) => `已加入${joinGuild(me, form.bid).name}`);
httpApp.get("/pc./guild/:id{\\d+}", (c) => {
  const guild = guildById(Number(c.req.param("id")));
  if (!guild) return c.notFound();
  return c.html(webPage(guild.name, `<h2>${guild.name}</h2><p>公会ID：${guild.id}</p><p>成员：${guildSizeOf(guild)}人</p>`));
});

api("account/hotStatus", ({ me }) => fameApplicationOf(me));
api("account/hotRequest", ({ me, form }) => applyForFame(me, form.request));
