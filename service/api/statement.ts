import { api, Reply } from "../server/api";
import { bills, moneyOf } from "../world/money/purse";

const most = 500;

api("account/money", ({ me, query }) => {
  const all = bills.before(me.uid, undefined, most);
  return new Reply(query.type === "cash" ? all.filter(({ op }) => op === "cash") : all, moneyOf(me));
});
