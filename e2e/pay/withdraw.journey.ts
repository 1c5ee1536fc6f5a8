/*
 * Follows one withdrawal from the first refusal to the money leaving the balance. `begin` is run
 * again after each hurdle: first it leads to the identity check, then to the bank settings, and at
 * last to the amount. The end of the test loses the answer to a withdrawal that went through, and
 * checks that a second try does not take the money twice.
 */
import { expect, test } from "../journey";
import { answerPayApp, openPayApp, returnFromPayApp } from "./payApp";

test("a user withdraws his earnings to his bank once he has proved his identity and entered his account", {
  tag: "@plain",
}, async ({ service, plain }) => {
  const me = await service.person({ name: "阿柚", cash: 30_000, mobile: "13700000801" });
  const page = await me.open("/balance");
  // Buttons of the same name can be present at once, such as 提交 for a field and for the form. The
  // last one in the document is pressed.
  const press = (name: string) => page.getByRole("button", { name, exact: true }).last().click();
  const begin = async () => {
    await press("金额收益提现");
    await press("银行卡/支付宝");
  };
  await begin();
  await expect(page.getByText("您还未进行身份认证")).toBeVisible();
  await press("确定");
  await page.getByLabel("真实姓名").fill("林小柚");
  await page.getByLabel("身份证号").fill("110101199003071234");
  await press("下一步");
  await answerPayApp(await openPayApp(page, "确定"), "确认");
  await returnFromPayApp(page);
  await expect(page.getByText("身份认证成功", { exact: true })).toBeVisible();
  await press("返回");

  await begin();
  await expect(page.getByText("您还未进行提现设置")).toBeVisible();
  await press("确定");
  // Matches the beginning only, because a row's button may also hold the value entered in it.
  const row = (name: string) => page.getByRole("button", { name: new RegExp(`^${name}`) }).click();
  const choose = async (name: string, value: string) => {
    await row(name);
    await press(value);
  };
  const write = async (name: string, value: string) => {
    await row(name);
    await page.getByRole("textbox", { name }).fill(value);
    await press("提交");
  };
  // The space after 银行 is needed: without it the pattern would also match 银行卡号 and 银行户名, and
  // Playwright refuses to click when several elements match.
  await choose("银行 ", "招商银行");
  await write("银行卡号", "6225880012345678");
  await write("银行户名", "林小柚");
  await choose("开户省份", "湖北省");
  await choose("开户城市", "武汉市");
  await write("开户支行名", "光谷支行");
  await write("支付宝账号", "13700000801");
  await press("提交");
  await press("确定");
  await expect(page.getByText("已提交，请等待审核通过后即可提现")).toBeVisible();
  await service.call("clock", { shift: 31_000 });
  await press("返回");

  const withdraw = async () => {
    await begin();
    await page.getByRole("textbox", { name: "提现金额" }).fill("100");
    await press("申请提现");
  };
  await service.call("fault", { path: "pay/bankcash", answer: "cut", times: plain ? 1 : 2 });
  await withdraw();
  // 6% of 100 is 6, which leaves 94.00.
  await expect(page.getByText("到账￥94.00，扣除平台管理费6.0%")).toBeVisible();
  await press("确定");
  await expect(page.getByText("200.0魅力值可兑换总额200.0")).toBeVisible();
  await page.goto(`${service.address}/balance`); // as users do when they read that the connection failed
  await withdraw();
  await expect(page.getByText("刚才那次提现已经成功")).toBeVisible();
  // Declines a second withdrawal. Of 30_000 hundredths, 300.00, one withdrawal of 100 leaves
  // 200.00, and two would leave 100.00.
  await press("不用了");
  await expect(page.getByText("已申请，请耐心等待")).toBeVisible();
  await expect(page.getByText("200.00")).toBeVisible();
});
