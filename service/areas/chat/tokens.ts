import { randomBytes } from "node:crypto";
import { accounts } from "../../world/accounts";

const owners = new Map<string, number>();

/** Keys to the messaging service. They end with the login that asked for them. */
export const tokens = {
  issue(uid: number): string {
    const token = randomBytes(24).toString("base64url");
    owners.set(token, uid);
    return token;
  },
  account: (token: string) => accounts.get(owners.get(token) ?? 0),
  forget(uid: number) {
    for (const [token, owner] of owners) if (owner === uid) owners.delete(token);
  },
};
