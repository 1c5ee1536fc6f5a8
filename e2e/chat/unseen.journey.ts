import { expect, test } from "../journey";

test("a user with a screen reader hears new messages, and reaches each message and its menu by keyboard", async ({ service }) => {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name: "北岛听风" })];
  await service.call("relation", { uid: ann.uid, act: "befriend", to: ben.uid });
  const page = await ann.open(`/userChat/private/${ben.uid}/x`);
  const field = page.getByPlaceholder("请输入内容...");
  await expect(field).toBeVisible();
  await service.call("message", { from: ben.uid, to: ann.uid, content: { type: "text", content: "在吗" } });
  await expect(page.locator("[data-told]").filter({ hasText: "在吗" })).toBeAttached();

  const line = page.locator("[tabindex='0']", { hasText: "在吗" });
  await field.focus();
  await expect(async () => {
    await page.keyboard.press("Shift+Tab");
    await expect(line).toBeFocused({ timeout: 100 });
  }).toPass();
  await page.keyboard.press("Enter");
  await expect(page.getByRole("button", { name: "复制" })).toBeVisible();
});
