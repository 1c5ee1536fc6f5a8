import { openApi, Refusal } from "../server/api";
import { accounts } from "../world/accounts";
import { chance } from "../world/chance";
import { guardsOf } from "../world/guards";

openApi("profile/defendList", ({ query }) => {
  const who = accounts.get(Number(query.uid));
  if (!who) throw new Refusal("用户不存在");
  return guardsOf(who).flatMap(({ uid, level }) => {
    const { name, icon } = accounts.get(uid) ?? {};
    return name === undefined || icon === undefined
      ? []
      : [{ uid, name, icon, defend: level, expire: `${chance(`guard ${who.uid} ${uid}`).int(1, 8)}天` }];
  });
});
