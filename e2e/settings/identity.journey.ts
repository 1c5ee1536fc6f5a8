import { expect, test } from "../journey";

test("Alipay checks who somebody is, once and for all", async ({ service }) => {
  const me = await service.person({ name: "阿柚" });
  const page = await me.open("/idCard");
  const next = page.getByRole("button", { name: "下一步" });
  const alipay = page.frameLocator("dialog iframe");
  await page.getByLabel("真实姓名").fill("林小柚");
  await page.getByLabel("身份证号").fill("11010119900307123");
  await expect(next).toBeDisabled();
  await page.getByLabel("身份证号").fill("110101199003071234");

  await next.click();
  await page.getByRole("button", { name: "确定" }).dblclick();
  await alipay.getByRole("button", { name: "返回" }).click();
  await expect(page.getByLabel("真实姓名")).toHaveValue("林小柚");

  await next.click();
  await page.getByRole("button", { name: "确定" }).click();
  await alipay.getByRole("button", { name: "确认" }).click();
  await expect(page.getByText("身份认证成功", { exact: true })).toBeVisible();
  await expect(page.getByText("林小柚")).toBeVisible();
  await expect(next).toBeHidden();
  await page.reload();
  await expect(page.getByText("1101**********1234")).toBeVisible();
});
