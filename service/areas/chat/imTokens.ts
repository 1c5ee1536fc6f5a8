import { randomBytes } from "node:crypto";
import { accounts } from "../../world/accounts";

const owners = new Map<string, { uid: number; hasMoved: boolean }>();

/** Keys to the messaging service. They end with the login that asked for them. */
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
  /** Its account logged in on another device. */
  hasMoved: (token: string) => owners.get(token)?.hasMoved === true,
  /** A device that was away when its account moved hears so later: until the next end. */
  end(uid: number, hasMoved: boolean) {
    for (const [token, owner] of owners) {
      if (owner.uid !== uid) continue;
      if (hasMoved && !owner.hasMoved) owner.hasMoved = true;
      else owners.delete(token);
    }
  },
};
