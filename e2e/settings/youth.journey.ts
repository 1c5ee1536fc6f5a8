import { back, expect, test } from "../journey";

test("youth mode is on with its password, and closes the app at night", async ({ service }) => {
  const page = await (await service.person({ name: "阿柚" })).open("/juveniles");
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
  await mode.click();
  await enter("输入密码", "1234");
  await expect(mode).not.toBeChecked();

  await page.clock.setFixedTime(new Date(2026, 5, 1, 23));
  const closed = page.getByText("22点-次日6点为限制使用时段");
  await mode.click();
  await expect(closed).toBeVisible();
  await page.reload();
  await expect(closed).toBeVisible();
  await back(page);
  await expect(closed).toBeVisible();
});
