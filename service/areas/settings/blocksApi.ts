/*
 * Lists the accounts that the user has blocked, and leaves out ids for which no account is found.
 */
import { api } from "../../server/api";
import { accountRelations } from "../../world/accountRelations";
import { accounts } from "../../world/accounts";

api("block/blacklist", ({ me }) =>
  accountRelations.blocked(me.uid).flatMap((other) => {
    const { uid, icon, name, sign } = accounts.get(other) ?? {};
    return uid ? { uid, icon: icon ?? "", name: name ?? "", sign: sign ?? "" } : [];
  }),
);
