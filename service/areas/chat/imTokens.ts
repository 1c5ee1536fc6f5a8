import { randomBytes } from "node:crypto";
import { accounts } from "../../world/accounts";

const owners = new Map<string, { uid: number; hasMoved: boolean }>();

/** Login tokens of the messaging service. Each ends with the login that it was issued for. */
export const imTokens = {
  issue(uid: number): string {
    const [known] = [...owners].find(([, owner]) => owner.uid === uid && !owner.hasMoved) ?? [];
    if (known) return known;
    const token = randomBytes(24).toString("base64url");
    owners.set(token, { uid, hasMoved: false });
    return token;
  },
  account(token: string) {
    const owner = owners.get(token);
    return owner && !owner.hasMoved ? accounts.get(owner.uid) : undefined;
  },
  /** Whether the account has logged in on another device since. */
  hasMoved: (token: string) => owners.get(token)?.hasMoved === true,
  /** Ends an account's tokens. After a login elsewhere they stay until the next end, so that an offline device can learn why. */
  end(uid: number, hasMoved: boolean) {
    for (const [token, owner] of owners) {
      if (owner.uid !== uid) continue;
      if (hasMoved && !owner.hasMoved) owner.hasMoved = true;
      else owners.delete(token);
    }
  },
};
