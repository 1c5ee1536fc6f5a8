import { command } from "../server/control";
import { ticketFor } from "../server/pages";
import { type Account, accounts } from "../world/accounts";

declare module "../server/control" {
  interface Commands {
    /** Somebody new. */
    person(facts: Partial<Account>): Account;
    /** For `?as=`: opens one page as this account. */
    ticket(args: { uid: number }): string;
    endLogin(args: { uid: number }): void;
  }
}

command("person", (facts) => accounts.create(facts));
command("ticket", ({ uid }) => ticketFor(uid));
command("endLogin", ({ uid }) => accounts.endLogin(uid));
