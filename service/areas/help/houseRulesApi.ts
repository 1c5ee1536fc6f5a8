import { registerCommand } from "../../server/control";
import { type Account, accountData, accounts } from "../../world/accounts";
import { sendCommand } from "../chat/messages";
import { returnWithdrawal } from "../pay/withdrawals";
import { approveAccountClosing } from "../settings/closing";

function bar(account: Account, deleted: number) {
  account.deleted = deleted;
  sendCommand(account.uid, "sync", accountData(account));
}

const acts = {
  /** Excludes the account from rooms for a time. */
  ban: (account: Account) => bar(account, 2),
  unban: (account: Account) => bar(account, 0),
  kick: ({ uid }: Account) => sendCommand(uid, "kick.out", {}),
  /** Approves the user's request to close his account. */
  approve: approveAccountClosing,
  /** Returns a withdrawal that the bank has rejected. */
  refund: returnWithdrawal,
};

declare module "../../server/control" {
  interface Commands {
    /** An operator's decision about an account. The client learns of it immediately. */
    rule(args: { uid: number; act: keyof typeof acts }): void;
  }
}

registerCommand("rule", ({ uid, act }) => {
  const account = accounts.get(uid);
  if (account) acts[act](account);
});
