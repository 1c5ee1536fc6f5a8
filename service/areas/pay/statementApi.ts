import { api, ReplyWithExtras } from "../../server/api";
import { registerCommand } from "../../server/control";
import { type Account, accounts } from "../../world/accounts";
import { serialToNumber } from "../../world/serials";
import { guildOf } from "./guilds";
import { answerPacket, createPacket, packetsOf } from "./packets";
import { addStatementEntry, moneyOf } from "./purse";
import { orderIncome, removeFromStatement, statementOf } from "./statement";

declare module "../../server/control" {
  interface Commands {
    /** Creates a red envelope that waits for its confirmation. */
    packet(args: { from: number; to: number; money: number }): number;
    /** Adds a bill without any payment. */
    bill(args: { uid: number; op: string; money: number; subject: string; reason?: Record<string, string | number> }): void;
  }
}

/** The head of the guild that may collect the user's income. */
function parentOf(me: Account) {
  const guild = guildOf(me);
  return guild && guild.head !== me.uid ? { uid: guild.head, name: guild.name } : { uid: 0, name: "" };
}

const pageSize = 50;

api("account/money", ({ me, form: { type, page } }) => {
  const beside = { ...moneyOf(me), cash_url: "", parent: parentOf(me) };
  if (type === "package") return new ReplyWithExtras(packetsOf(me), { ...beside, more: false });
  // clients that send no page number cannot load more
  if (!page) return new ReplyWithExtras(statementOf(me, type), { ...beside, more: false });
  const lines = statementOf(me, type, page, pageSize);
  return new ReplyWithExtras(lines, { ...beside, more: lines.length === pageSize });
});

api("account/moneyLogRemove", ({ me, form }) => removeFromStatement(me, serialToNumber(form.id)));
api("money/confirm", ({ me, form }) => answerPacket(me, serialToNumber(form.id), "confirm"));
api("money/cancel", ({ me, form }) => answerPacket(me, serialToNumber(form.id), "cancel"));
api("order/ordersum", ({ me, form }) => orderIncome(me, form.start));

registerCommand("packet", ({ from, to, money }) => createPacket(accounts.find(from), accounts.find(to), money));
registerCommand("bill", ({ uid, op, money, subject, reason }) =>
  addStatementEntry(accounts.find(uid), op, money, subject, reason),
);
