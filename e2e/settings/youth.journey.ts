import { expect, goBack, test } from "../journey";
import { answerPayApp, openPayApp, returnFromPayApp } from "../pay/payApp";

test("a user switches youth mode on and off with its password, and it closes the app at night", async ({ service }) => {
  const safeMobile = "13700000102";
  const ann = await service.person({ name: "阿柚", safeMobile });
  await service.person({ name: "小号", safeMobile });
  const page = await ann.open("/juveniles?gallery");
  await page.clock.setFixedTime(new Date(2026, 5, 1, 12));
  const mode = page.getByRole("switch");
  const enter = async (title: string, code: string) => page.getByRole("textbox", { name: title, exact: true }).fill(code);
  await mode.click();
  await enter("设置密码", "1234");
  await enter("请再次输入密码", "1234");
  await expect(page.getByText("密码设置成功")).toBeVisible();
  await expect(mode).toBeChecked();
  await mode.click();
  await enter("输入密码", "9999");
  await expect(page.getByText("密码错误")).toBeVisible();
  await expect(mode).toBeChecked();

  const envelope = { type: "chat-package", money: 6600, params: { to: 1, confirm: 0 }, about: undefined } as const;
  await page.waitForFunction(() => "gallery" in globalThis);
  const pay = page.evaluate(async (wish) => gallery.getManager("pay").pay(wish, new AbortController().signal), envelope);
  await page.getByRole("button", { name: "支付宝" }).click();
  await expect(page.getByText("未成年人保护模式下不能充值")).toBeVisible();
  expect(await pay).toBe(false);
  await page.evaluate(() => void gallery.stack.push("/setting", {}));
  await page.getByRole("button", { name: "小号" }).click();
  await enter("输入密码", "9999");
  await expect(page.getByText("密码错误")).toBeVisible();
  await goBack(page);
  await mode.click();
  await enter("输入密码", "1234");
  await expect(mode).not.toBeChecked();

  await page.clock.setFixedTime(new Date(2026, 5, 1, 23));
  const closed = page.getByRole("alertdialog", { name: "22点-次日6点为限制使用时段" });
  await mode.click();
  await expect(mode).toBeChecked();
  await expect(closed).toBeHidden(); // the time limit applies only from the next start on
  const { rid } = await service.call("room", { owner: ann.uid, name: "晚风电台" });
  await page.goto(`${service.address}/room/${rid}?gallery`);
  await expect(closed).toBeVisible();
  await page.goBack();
  await page.evaluate(() => void gallery.stack.push("/setting", {}));
  await expect(closed).toBeVisible();
  await expect(page).toHaveURL(/localhost:\d+\/\?/);
  await expect.poll(async () => (await service.call("roomNow", { rid })).visitors).toEqual([]);
  await service.call("endLogin", { uid: ann.uid });
  await expect(page.getByText("登录已失效")).toBeVisible();
  await expect(closed).toBeVisible();
});

test("an adult who has forgotten the password of the youth mode gets the phone back from the help desk", async ({ service }) => {
  const ann = await service.person();
  const page = await ann.open("/idCard");
  await page.getByLabel("真实姓名").fill("林小柚");
  await page.getByLabel("身份证号").fill("110101199003071234");
  await page.getByRole("button", { name: "下一步" }).click();
  await answerPayApp(await openPayApp(page, "确定"), "确认");
  await returnFromPayApp(page);
  await expect(page.getByText("身份认证成功", { exact: true })).toBeVisible();
  await page.goto(`${service.address}/juveniles`);
  const mode = page.getByRole("switch");
  await mode.click();
  for (const title of ["设置密码", "请再次输入密码"]) await page.getByRole("textbox", { name: title, exact: true }).fill("1234");
  await expect(mode).toBeChecked();
  await page.getByRole("button", { name: "忘记密码？" }).tap();
  const write = async (text: string) => {
    await page.getByPlaceholder("请输入内容...").fill(text);
    await page.getByRole("button", { name: "发送" }).click();
  };
  await expect(page.getByText(/请监护人发送“人工”/)).toBeVisible();
  await write("人工");
  await expect(page.getByText(/我是客服小鹿/)).toBeVisible();
  await write("林小柚 110101199003071234");
  // Hides the identity number, with which a child could reset the password.
  await expect(page.getByText("你撤回了一条消息")).toBeVisible();
  await service.call("live", { ms: 66_000 });
  await expect(page.getByText(/密码也清除了/)).toBeVisible();
  await goBack(page);
  await expect(mode).not.toBeChecked();
});
