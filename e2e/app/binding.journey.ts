import { expect, test } from "../journey";

test("who must be known binds this phone's number, or goes on to the check of the identity", async ({ service }) => {
  const page = await (await service.person({ name: "阿柚" })).open("/?gallery");
  await page.getByRole("tab", { name: "我的" }).waitFor();
  await page.evaluate(() => void gallery.getManager("main").openAuthDialog({ type: 1 }));
  await page.getByText("本机号码一键绑定").click();
  await page.frameLocator("iframe[src*=phoneauth]").getByRole("button", { name: "本机号码一键登录" }).click();
  await expect(page.getByText("绑定成功")).toBeVisible();

  await page.keyboard.press("Escape"); // only its own button closes it
  await page.getByText("遇到问题").click();
  await expect(page.getByRole("button", { name: "身份认证" })).toBeVisible();
  await page.getByRole("button", { name: "关闭" }).last().click();
  await expect(page.getByRole("dialog")).toHaveCount(0);
});
