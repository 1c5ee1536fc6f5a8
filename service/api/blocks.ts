/*
 * Lists the people a user has blocked, and blocks or unblocks one of them.
 */
import { api, Refusal } from "../server/api";
import { accounts } from "../world/accounts";
import { relations } from "../world/relations";

// Blocked people whose account is not found are left out, which is why this is a `flatMap`.
api("block/blacklist", ({ me }) =>
  relations.blocked(me.uid).flatMap((other) => {
    const { uid, icon, name, sign } = accounts.get(other) ?? {};
    return uid ? { uid, icon: icon ?? "", name: name ?? "", sign: sign ?? "" } : [];
  }),
);

// The person comes from the query, but the action from the form.
api("block/action", ({ me, query, form }) => {
  const uid = Number(query.uid);
  if (uid === me.uid || !accounts.get(uid)) throw new Refusal("用户不存在");
  if (form.type === "unblock") relations.unblock(me.uid, uid);
  else if (form.type === "block") relations.block(me.uid, uid);
  else throw new Refusal("参数错误");
});
