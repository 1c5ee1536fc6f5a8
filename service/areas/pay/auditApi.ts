import { registerCommand } from "../../server/control";
import { accounts } from "../../world/accounts";
import { moneyInEscrowOf } from "./escrow";

declare module "../../server/control" {
  interface Commands {
    /**
     * The money of these users, with what is in escrow. Orders and red envelopes among them leave the total unchanged, gifts do
     * not.
     */
    audit(args: { uids: number[] }): { total: number; held: number };
  }
}

registerCommand("audit", ({ uids }) => {
  const people = uids.flatMap((uid) => accounts.get(uid) ?? []);
  const held = people.reduce((sum, who) => sum + moneyInEscrowOf(who), 0);
  return { total: people.reduce((sum, { money, cash, charm }) => sum + money + cash + charm, held), held };
});
