import { isSystemUser } from "../../../wire/houseAccounts";
import { accounts, isReal } from "../../world/accounts";
import { messageLog } from "./messageLog";
import { sendCommand } from "./messages";

/** Insults, sexual offers, and payments outside the app: what the rules forbid first. */
const unwanted = /傻逼|去死吧|约炮|裸聊|(微信|支付宝|银行卡)转账|(私下|线下|平台外)(交易|付款|转账)/;

/** Sends the writer's phone a warning. */
messageLog.onSent(({ from, type, to, content }) => {
  if (type === "private" && isSystemUser(to)) return; // a report may quote others
  if (content.type !== "text" || !unwanted.test(content.content ?? "") || !isReal(from)) return;
  sendCommand(from, "chat.warning", { god: Number(accounts.get(from)?.role === 3) });
});
