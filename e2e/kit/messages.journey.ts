/*
 * Checks in the gallery that message cards keep a choice or fall back to text, and that an
 * animation lets taps through.
 */
import { expect, test } from "../journey";

test("a user's choice on a card stays, a broken card shows its text, and an animation above the page takes no taps", async ({
  service,
}) => {
  const page = await service.guest("/gallery/Messages");
  await page.getByRole("button", { name: "满意", exact: true }).tap();
  await expect(page.getByText("已选：满意")).toBeVisible();
  await expect(page.getByText("坏掉的卡片只剩文字")).toBeVisible();
  await page.goto(`${service.address}/gallery/Layers`);
  await page.getByRole("button", { name: "飞过" }).tap();
  await expect(page.locator("[data-flies]")).toBeVisible();
  // Playwright taps only once the button itself would receive the touch, so an animation that
  // caught it would fail here.
  await page.getByRole("button", { name: "夜色" }).tap();
  await expect(page.getByRole("dialog")).toHaveCSS("color", "rgb(255, 255, 255)");
});
