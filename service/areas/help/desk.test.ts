import { expect, test } from "vitest";
import { houseAccounts } from "../../../wire/numbers";
import { somebody } from "../../server/testClient";
import { mail } from "../chat/mail";
import { sendMessage } from "../chat/messages";
import "./deskApi";

test.each([
  ["adviser", "充值没到账", "你想问的是不是这些？", 1],
  ["suggestions", "充值没到账", "谢谢你的建议！", 0],
  ["suggestions", "我要找人工", "转人工服务", 0],
] as const)("the desk %s answers “%s” with “%s”", async (desk, text, answer, questions) => {
  const [ann, service] = [somebody(), houseAccounts[desk]];
  const answers: unknown[] = [];
  mail.onSent(({ to, content }) => to === ann.me.uid && answers.push(content.content));
  sendMessage(ann.me.uid, service, text);
  expect(answers).toEqual([expect.stringContaining(answer)]);
  const { data } = await ann.ask("auto/list", new URLSearchParams({ keyword: text, service: `${service}` }));
  expect(data).toHaveLength(questions);
});
