import { api } from "../../server/api";
import { accounts } from "../../world/accounts";
import { relations } from "../../world/relations";

api("block/blacklist", ({ me }) =>
  relations.blocked(me.uid).flatMap((other) => {
    const { uid, icon, name, sign } = accounts.get(other) ?? {};
    return uid ? { uid, icon: icon ?? "", name: name ?? "", sign: sign ?? "" } : [];
  }),
);
