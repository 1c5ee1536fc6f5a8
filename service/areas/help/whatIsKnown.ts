import { accounts } from "../../world/accounts";
import { seconds } from "../../world/clock";
import { statementOf } from "../pay/statement";
import { answerFor, search } from "./knowledge";

const days = 3;

/** What came in from outside, for whoever misses money or has paid twice. */
function paidIn(uid: number) {
  const since = seconds() - days * 86_400;
  const paid = statementOf(accounts.find(uid), "all", 1, 100).filter(({ op, dateline }) => op === "pay" && dateline > since);
  const sums = paid.map(({ money }) => `${money / 100}元`);
  return sums.length ? `最近${days}天有${sums.length}笔充值到账：${sums.join("、")}。` : `最近${days}天没有充值到账。`;
}

/** What a person at the help desk can tell somebody, once he has looked into it. */
export function whatIsKnown(uid: number, said: string): string {
  const [topic] = search(said, 1);
  const facts = /充|扣款|付款|到账/.test(said) ? paidIn(uid) : "";
  return facts + ((topic && answerFor(topic.id)) ?? "我查了你的账号，没有发现异常，所以暂时帮不上更多。");
}
