/*
 * Walks through the choice of interests in the search for strangers. Confirming without a choice
 * must bring a hint, two choices are summed up as the first name with "等", and choosing all of
 * them reads "不限".
 */
import { expect, test } from "../journey";

test("a user searches for strangers by their interests", async ({ service }) => {
  const page = await (await service.person()).open("/?gallery");
  // `void` drops the result, so `evaluate` does not wait for what the call returns.
  await page.evaluate(() => void gallery.getManager("category_selector").openSearchCondition());
  const interest = page.getByRole("button", { name: "兴趣" });
  await interest.tap();
  await page.getByRole("button", { name: "确定" }).tap();
  await expect(page.getByText("请选择至少一个兴趣标签")).toBeVisible();
  for (const name of ["狼人杀", "唱歌"]) await page.getByRole("button", { name, exact: true }).tap();
  await page.getByRole("button", { name: "确定" }).tap();
  await expect(interest).toContainText("狼人杀等");

  await interest.tap();
  await page.getByRole("button", { name: "全选" }).tap();
  await expect(page.getByRole("button", { name: "取消全选" })).toBeVisible();
  await page.getByRole("button", { name: "确定" }).tap();
  await expect(interest).toContainText("不限");
});
