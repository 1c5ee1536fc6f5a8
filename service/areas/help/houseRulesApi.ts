import { registerCommand } from "../../server/control";
import { type Account, accountData, accounts } from "../../world/accounts";
import { sendCommand } from "../chat/messages";
import { returnWithdrawal } from "../pay/withdrawals";
import { approveClosing } from "../settings/closing";

function bar(account: Account, deleted: number) {
  account.deleted = deleted;
  sendCommand(account.uid, "sync", accountData(account));
}

const acts = {
  /** From rooms, for now. */
  ban: (account: Account) => bar(account, 2),
  unban: (account: Account) => bar(account, 0),
  kick: ({ uid }: Account) => sendCommand(uid, "kick.out", {}),
  /** He asked for his account's end. */
  approve: approveClosing,
  /** His bank did not take what he withdrew. */
  refund: returnWithdrawal,
};

declare module "../../server/control" {
  interface Commands {
    /** What an operator does to somebody. The client learns at once. */
    rule(args: { uid: number; act: keyof typeof acts }): void;
  }
}

registerCommand("rule", ({ uid, act }) => {
  const account = accounts.get(uid);
  if (account) acts[act](account);
});
