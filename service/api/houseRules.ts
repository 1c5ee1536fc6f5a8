import { sendCommand } from "../im/messages";
import { command } from "../server/control";
import { accountData, accounts } from "../world/accounts";

const acts = {
  /** From rooms, for now. */
  ban: 2,
  unban: 0,
  kick: undefined,
};

declare module "../server/control" {
  interface Commands {
    /** What an operator does to somebody. The client learns at once. */
    rule(args: { uid: number; act: keyof typeof acts }): void;
  }
}

command("rule", ({ uid, act }) => {
  const account = accounts.get(uid);
  const deleted = acts[act];
  if (!account) return;
  if (deleted === undefined) return sendCommand(uid, "kick.out", {});
  account.deleted = deleted;
  sendCommand(uid, "sync", accountData(account));
});
