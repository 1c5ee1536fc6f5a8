import { expect, test } from "vitest";
import { houseAccounts } from "../../../wire/houseAccounts";
import { createTestUser } from "../../server/testClient";
import { runBotsFor } from "../../world/botSchedule";
import { finishIdentityCheck, startIdentityCheck } from "../../world/identities";
import { messageLog } from "../chat/messageLog";
import { sendMessage } from "../chat/messages";
import { creditDeposit } from "../pay/purse";
import "./deskApi";

test.each([
  ["adviser", "充值没到账", ["余额一般在一分钟内增加"], true],
  ["adviser", "五子棋悔棋", ["还不会回答", "转人工服务"], false],
  ["adviser", "为什么我被封了", ["我是客服小鹿"], false],
  ["suggestions", "充值没到账", ["这里只收建议"], false],
  ["suggestions", "我要找人工", ["我是客服小鹿"], false],
] as const)("the desk %s answers “%s” with %j", async (desk, text, expected, offers) => {
  const [ann, service] = [createTestUser(), houseAccounts[desk]];
  const answers: unknown[] = [];
  messageLog.onSent(({ to, content }) => to === ann.me.uid && answers.push(content.content));
  sendMessage(ann.me.uid, service, text);
  expect(answers).toEqual(expected.map((answer) => expect.stringContaining(answer)));
  const { data } = await ann.ask("auto/list", new URLSearchParams({ keyword: text, service: `${service}` }));
  expect((data as unknown[]).length > 0).toBe(offers);
});

test("the help desk ends youth mode for a user who names the adult behind the account, but not if the number is in the chats", async () => {
  const [ann, desk] = [createTestUser(), houseAccounts.adviser];
  const friend = createTestUser().me.uid;
  const commands: string[] = [];
  messageLog.onSent(({ to, content }) => to === ann.me.uid && content.name && commands.push(content.name));
  finishIdentityCheck(startIdentityCheck(ann.me, { name: "林小柚", number: "110101199003071234" }), true);
  const say = async (text: string) => {
    commands.length = 0;
    sendMessage(ann.me.uid, desk, text);
    await runBotsFor(63_000);
    return commands.includes("juveniles.end");
  };
  expect(await say("青少年模式密码忘了，身份证是1101**********1234")).toBe(false);
  expect(await say("林小柚 110101-19900308-1234")).toBe(false);
  expect(await say("我有两个手机号：13800138000，13900139000")).toBe(false);
  expect(await say("充值没到账，微信支付单号4200001199200307123412345678")).toBe(false);
  expect(await say("林小柚 110101 19900307 1234")).toBe(true);
  expect(JSON.stringify(messageLog.past(ann.me.uid, 1_000_000)).match(/110101|13900139000|4200\d+/g)).toEqual([
    "13900139000",
    "4200001199200307123412345678",
  ]);
  sendMessage(ann.me.uid, friend, "我的身份证号是110101199003071234");
  expect(await say("林小柚 110101199003071234")).toBe(false);
});

test("the agent returns with what he has found, and asks for a rating when the user has no more questions", async () => {
  const [ann, desk] = [createTestUser(), houseAccounts.adviser];
  const heard: string[] = [];
  messageLog.onSent(({ to, content: { content = "" } }) => to === ann.me.uid && content && heard.push(content));
  const receive = async (text: string, ms: number) => {
    heard.length = 0;
    sendMessage(ann.me.uid, desk, text);
    await runBotsFor(ms);
    return heard;
  };
  for (let time = 0; time < 2; time++) creditDeposit(ann.me, 3000, "余额充值");
  await receive("转人工", 0);
  expect(await receive("我要退款，昨天充了两次", 63_000)).toEqual([
    expect.stringContaining("请稍等"),
    expect.stringMatching(/2笔充值到账：30元、30元。.*不能原路退回.*还有别的问题吗/s),
  ]);
  expect(await receive("没有收到", 63_000)).not.toContain("请对我们的服务进行评价");
  expect(await receive("没有了，谢谢", 3000)).toEqual(["请对我们的服务进行评价"]);
});
