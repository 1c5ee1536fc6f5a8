import { expect, test } from "../journey";

test("the tabs of the first page lead to their screens", async ({ service }) => {
  const ann = await service.person({ name: "阿柚" });
  const page = await ann.open();
  await page.getByRole("tab", { name: "我的" }).click();
  await expect(page.getByText("我的")).toBeVisible();
  await page.screenshot({ path: "test-results/tabs.png" });
});
