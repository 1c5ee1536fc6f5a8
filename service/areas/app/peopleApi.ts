import { isSystemUser } from "../../../wire/numbers";
import { command } from "../../server/control";
import { ticketFor } from "../../server/pages";
import { type Account, accounts } from "../../world/accounts";
import "../../world/people";
import { relations } from "../../world/relations";
import { guard } from "../guard/guards";

const acts = {
  follow: relations.follow,
  unfollow: relations.unfollow,
  block: relations.block,
  unblock: relations.unblock,
  guard: (uid: number, other: number) => guard(other, uid, 1),
  /** Both follow each other. */
  befriend(uid: number, other: number) {
    relations.follow(uid, other);
    relations.follow(other, uid);
  },
};

declare module "../../server/control" {
  interface Commands {
    /** Somebody new. */
    person(facts: Partial<Account>): Account;
    /** Everybody but the house's own accounts, real people first. */
    people(args: object): Account[];
    /** For `?as=`: opens one page as this account, on the phone that is named or on a new one. */
    ticket(args: { uid: number; device?: string }): string;
    endLogin(args: { uid: number }): void;
    relation(args: { uid: number; act: keyof typeof acts; to: number }): void;
  }
}

command("person", (facts) => accounts.create(facts));
command("people", () =>
  [...accounts.all.values()].filter(({ uid }) => !isSystemUser(uid)).sort((a, b) => Number(a.simulated) - Number(b.simulated)),
);
command("ticket", ({ uid, device }) => ticketFor(uid, device));
command("endLogin", ({ uid }) => accounts.endLogin(uid));
command("relation", ({ uid, act, to }) => acts[act](uid, to));
