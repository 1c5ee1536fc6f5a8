import { isSystemUser } from "../../../wire/houseAccounts";
import { accounts, isReal } from "../../world/accounts";
import { messageLog } from "./messageLog";
import { sendCommand } from "./messages";

/** Insults, sexual offers, and payments outside of the app. */
const unwanted = /傻逼|去死吧|约炮|裸聊|(微信|支付宝|银行卡)转账|(私下|线下|平台外)(交易|付款|转账)/;

/** Warns users who send such a text. */
messageLog.onSent(({ from, type, to, content }) => {
  if (type === "private" && isSystemUser(to)) return; // a report to the support may quote another user's insult
  if (content.type !== "text" || !unwanted.test(content.content ?? "") || !isReal(from)) return;
  sendCommand(from, "chat.warning", { god: Number(accounts.get(from)?.role === 3) });
});
