import { isSystemUser } from "../../../wire/houseAccounts";
import { registerCommand } from "../../server/control";
import { loginTicketFor } from "../../server/pages";
import { type Account, accounts } from "../../world/accounts";
import "../../world/simulatedPeople";
import { accountRelations } from "../../world/accountRelations";
import { addGuardTerm } from "../guard/guards";

const acts = {
  follow: accountRelations.follow,
  unfollow: accountRelations.unfollow,
  block: accountRelations.block,
  unblock: accountRelations.unblock,
  guard: (uid: number, other: number) => addGuardTerm(other, uid, 1),
  befriend(uid: number, other: number) {
    accountRelations.follow(uid, other);
    accountRelations.follow(other, uid);
  },
};

declare module "../../server/control" {
  interface Commands {
    /** Creates an account. */
    person(facts: Partial<Account>): Account;
    /** All accounts except system accounts, real users first. */
    people(args: object): Account[];
    /** Creates a ticket for `?as=`, which opens one page as this account, on the named device or a new one. */
    ticket(args: { uid: number; device?: string }): string;
    endLogin(args: { uid: number }): void;
    relation(args: { uid: number; act: keyof typeof acts; to: number }): void;
  }
}

registerCommand("person", (facts) => accounts.create(facts));
registerCommand("people", () =>
  [...accounts.all.values()].filter(({ uid }) => !isSystemUser(uid)).sort((a, b) => Number(a.simulated) - Number(b.simulated)),
);
registerCommand("ticket", ({ uid, device }) => loginTicketFor(uid, device));
registerCommand("endLogin", ({ uid }) => accounts.endLogin(uid));
registerCommand("relation", ({ uid, act, to }) => acts[act](uid, to));
