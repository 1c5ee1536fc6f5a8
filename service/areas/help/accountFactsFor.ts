import { accounts, isClosed } from "../../world/accounts";
import { unixNow } from "../../world/clock";
import { statementOf } from "../pay/statement";
import { findTopic } from "./knowledge";

const days = 3;

/** Recent payments into the account, for users who miss money or have paid twice. */
function paidIn(uid: number) {
  const since = unixNow() - days * 86_400;
  const paid = statementOf(accounts.find(uid), "all", 1, 100).filter(({ op, dateline }) => op === "pay" && dateline > since);
  const sums = paid.map(({ money }) => `${money / 100}元`);
  return sums.length ? `最近${days}天有${sums.length}笔充值到账：${sums.join("、")}。` : `最近${days}天没有充值到账。`;
}

/** What the agent at the help desk tells a user after he has looked into his problem. */
export function accountFactsFor(uid: number, said: string): string {
  const facts = /充|扣款|付款/.test(said) ? paidIn(uid) : "";
  const state = isClosed(accounts.find(uid)) ? "你的账号违反了社区约定，暂时不能进入房间。" : "";
  return facts + (findTopic(said)?.answer ?? `${state}这件事我在这里处理不了，请把经过和截图发到“关于我们”里的客服微信。`);
}
