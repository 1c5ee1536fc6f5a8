import { expect, test } from "vitest";
import { houseAccounts } from "../../../wire/numbers";
import { somebody } from "../../server/testClient";
import { live } from "../../world/habits";
import { beginCheck, endCheck } from "../../world/identities";
import { mail } from "../chat/mail";
import { sendMessage } from "../chat/messages";
import { refill } from "../pay/purse";
import "./deskApi";

test.each([
  ["adviser", "充值没到账", ["余额一般在一分钟内增加"], true],
  ["adviser", "我的号被封了", ["还不会回答", "转人工服务"], false],
  ["suggestions", "充值没到账", ["谢谢你的建议！"], false],
  ["suggestions", "我要找人工", ["转人工服务"], false],
] as const)("the desk %s answers “%s” with %j", async (desk, text, expected, offers) => {
  const [ann, service] = [somebody(), houseAccounts[desk]];
  const answers: unknown[] = [];
  mail.onSent(({ to, content }) => to === ann.me.uid && answers.push(content.content));
  sendMessage(ann.me.uid, service, text);
  expect(answers).toEqual(expected.map((answer) => expect.stringContaining(answer)));
  const { data } = await ann.ask("auto/list", new URLSearchParams({ keyword: text, service: `${service}` }));
  expect((data as unknown[]).length > 0).toBe(offers);
});

test("whoever names the adult behind an account ends its youth mode, and a child does not", async () => {
  const [ann, desk] = [somebody(), houseAccounts.adviser];
  const commands: string[] = [];
  mail.onSent(({ to, content }) => to === ann.me.uid && content.name && commands.push(content.name));
  endCheck(beginCheck(ann.me, { name: "林小柚", number: "110101199003071234" }), true);
  let token = "";
  mail.onSent(({ to, content: { extra = "{}" } }) => {
    if (to === ann.me.uid) token = JSON.parse(extra).token ?? token;
  });
  sendMessage(ann.me.uid, desk, "人工");
  await ann.ask("auto/service", new URLSearchParams({ service: `${desk}`, token }));
  const say = async (text: string) => {
    commands.length = 0;
    sendMessage(ann.me.uid, desk, text);
    await live(63_000);
    return commands.includes("juveniles.end");
  };
  expect(await say("青少年模式密码忘了，身份证是1101**********1234")).toBe(false);
  expect(await say("林小柚 110101199003081234")).toBe(false);
  expect(await say("林小柚 110101199003071234")).toBe(true);
});

test("the person at the desk comes back with what he has found, and asks how it was once nothing is left", async () => {
  const [ann, desk] = [somebody(), houseAccounts.adviser];
  const heard: string[] = [];
  let token = "";
  mail.onSent(({ to, content: { content = "", extra = "{}" } }) => {
    if (to !== ann.me.uid || extra.includes("sync")) return;
    token = JSON.parse(extra).token ?? token;
    heard.push(content);
  });
  const hear = async (text: string, ms: number) => {
    heard.length = 0;
    sendMessage(ann.me.uid, desk, text);
    await live(ms);
    return heard;
  };
  for (let time = 0; time < 2; time++) refill(ann.me, 3000, "余额充值");
  await hear("转人工", 0);
  await ann.ask("auto/service", new URLSearchParams({ service: `${desk}`, token }));
  expect(await hear("我要退款，昨天充了两次", 63_000)).toEqual([
    expect.stringContaining("请稍等"),
    expect.stringMatching(/2笔充值到账：30元、30元。.*不能再退回.*还有别的问题吗/s),
  ]);
  expect(await hear("没有了，谢谢", 3000)).toEqual(["请对我们的服务进行评价"]);
});
